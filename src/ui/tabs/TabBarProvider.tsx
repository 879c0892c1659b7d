import {createContext, type ReactNode, useContext, useState} from 'react';

interface TabBar {
  isOpen: boolean;
  setIsOpen: (isOpen: boolean) => void;
}

export const TabBarContext = createContext<TabBar>({isOpen: false, setIsOpen: () => {}});

/** Returns whether the bottom tab bar is visible, so that toasts can be placed above the bar. */
export const useTabBar = () => useContext(TabBarContext);

export function TabBarProvider({children}: {children: ReactNode}) {
  const [isOpen, setIsOpen] = useState(false);
  return <TabBarContext value={{isOpen, setIsOpen}}>{children}</TabBarContext>;
}
