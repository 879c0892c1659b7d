import {useIsFocused} from '@react-navigation/native';
import {useState} from 'react';
import {isTabRoot} from '#/navigation/routes/routeTable';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';

/**
 * Whether this copy of the main stack shows the tab bar. It stays as it is while another copy lies
 * above, or the tabs would move whenever a modal comes or goes.
 */
export function useHasTabBar(): boolean {
  const isFocused = useIsFocused();
  const routeName = useFocusedRouteName();
  const [hasTabBar, setHasTabBar] = useState(false);
  const isTabBarVisible = isTabRoot(routeName);
  if (isFocused && routeName && hasTabBar !== isTabBarVisible) setHasTabBar(isTabBarVisible);
  return hasTabBar;
}
