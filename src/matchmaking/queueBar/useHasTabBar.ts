import {useIsFocused} from '@react-navigation/native';
import {useState} from 'react';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';

/**
 * Whether the tab bar is visible below the current screen. While a modal is open, the previous
 * value is returned. Otherwise, the queue bar would move whenever a modal opens or closes.
 */
export function useHasTabBar(): boolean {
  const isFocused = useIsFocused();
  const routeName = useFocusedRouteName();
  const [hasTabBar, setHasTabBar] = useState(false);
  const isTabBarVisible = isTabRoot(routeName);
  if (isFocused && routeName && hasTabBar !== isTabBarVisible) setHasTabBar(isTabBarVisible);
  return hasTabBar;
}
