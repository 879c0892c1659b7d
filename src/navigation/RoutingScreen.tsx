import {useIsFocused} from '@react-navigation/native';
import {useEffect} from 'react';
import {View} from 'react-native';
import {selectAreFeaturesSettled} from '#/core/flags/selectors';
import {useAppSelector} from '#/core/store/hooks';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {themeProps} from '#/ui/theme/styled';
import {primary} from '#/ui/theme/tokens';
import {navigateToNavigator} from './navigationService';

/**
 * Where links lead whose screen depends on the flags of the platform: it sends on to the home tab,
 * also a player for whom no flag is on.
 */
export function RoutingScreen() {
  const areFlagsKnown = useAppSelector(selectAreFeaturesSettled);
  // What was opened above it meanwhile stays.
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
