/*
 * Sets up the stack for signed-out players and opens it on either the onboarding or the login
 * screen, depending on a feature flag. Both screens are registered in either case; the flag only
 * picks the first one.
 */
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {flagDefinitions} from '#/core/flags/flagDefinitions';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {getTrackingParams} from '#/navigation/routes/routeTable';
import {IntroScreen} from './IntroScreen';

const Stack = createNativeStackNavigator();

const flagCode = flagDefinitions.FEATURE.MOBILE_ONBOARDING.code;

/** The screens for players who aren't signed in. */
export function IntroNavigator() {
  // Takes the store itself instead of a selector hook, because a selector would subscribe to the
  // flag and render again when it changes.
  const store = useStore<RootState>();
  // Read the feature flag only once, so that a later change can't replace the open screen.
  const [hasOnboarding] = useState(() =>
    Boolean(selectFeatureFlagValue(store.getState(), {flagCode})),
  );
  // `getComponent` loads the onboarding module only when that screen is rendered, so players who
  // start at the login don't pay for it.
  return (
    <Stack.Navigator
      initialRouteName={hasOnboarding ? 'Onboarding' : 'Login'}
      screenOptions={{headerShown: false}}
    >
      <Stack.Screen
        name="Onboarding"
        getComponent={() => require('./Onboarding').Onboarding}
        initialParams={getTrackingParams('Onboarding', {screenName: 'App Onboarding'})}
      />
      <Stack.Screen
        name="Login"
        component={IntroScreen}
        initialParams={getTrackingParams('Login', {screenName: 'App Login'})}
      />
    </Stack.Navigator>
  );
}
