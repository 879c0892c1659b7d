import {createContext, type ReactNode, useContext, useState} from 'react';

interface TabBar {
  isOpen: boolean;
  setIsOpen: (isOpen: boolean) => void;
}

export const TabBarContext = createContext<TabBar>({isOpen: false, setIsOpen: () => {}});

/** Whether the bottom tab bar is showing, for what floats above it. */
export const useTabBar = () => useContext(TabBarContext);

export function TabBarProvider({children}: {children: ReactNode}) {
  const [isOpen, setIsOpen] = useState(false);
  return <TabBarContext value={{isOpen, setIsOpen}}>{children}</TabBarContext>;
}
