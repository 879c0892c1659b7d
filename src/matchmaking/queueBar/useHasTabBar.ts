import {useIsFocused} from '@react-navigation/native';
import {useState} from 'react';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';

/**
 * Whether the tab bar is visible in this main stack. While a modal covers the stack, the last value
 * is kept, otherwise the queue bar would move whenever a modal opens or closes.
 */
export function useHasTabBar(): boolean {
  const isFocused = useIsFocused();
  const routeName = useFocusedRouteName();
  const [hasTabBar, setHasTabBar] = useState(false);
  const isTabBarVisible = isTabRoot(routeName);
  if (isFocused && routeName && hasTabBar !== isTabBarVisible) setHasTabBar(isTabBarVisible);
  return hasTabBar;
}
