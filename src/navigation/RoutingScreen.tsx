import {useIsFocused} from '@react-navigation/native';
import {useEffect} from 'react';
import {View} from 'react-native';
import {selectAreFeaturesSettled} from '#/core/flags/selectors';
import {useAppSelector} from '#/core/store/hooks';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {themeProps} from '#/ui/theme/styled';
import {primary} from '#/ui/theme/tokens';
import {navigateToNavigator} from './navigationService';

/** The target of links that depend on feature flags. Opens the Home tab once the flags are loaded. */
export function RoutingScreen() {
  const areFlagsKnown = useAppSelector(selectAreFeaturesSettled);
  // Wait for focus, because the redirect would close screens that were opened above this one.
  const shouldRedirect = useIsFocused() && areFlagsKnown;
  useEffect(() => {
    if (shouldRedirect) navigateToNavigator('App', 'TabBar', {screen: 'HomeNavigator'});
  }, [shouldRedirect]);
  return (
    <View style={{flex: 1, justifyContent: 'center'}}>
      <ProgressIndicator color={primary.enabled(themeProps)} />
    </View>
  );
}
