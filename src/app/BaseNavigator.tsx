import {NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {useEffect, useState} from 'react';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {selectIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {IntroNavigator} from '#/intro/IntroNavigator';
import {crashReporter} from '#/platform/crashReporter';
import {isReadyRef, navigationRef} from '#/shell/navigation/navigationService';
import {appNavigatorLoaded} from '#/shell/navigation/slice';
import {navigationTheme} from '#/shell/navigation/theme';
import type {RootParams} from '#/shell/routes/params';
import {AppNavigator} from './AppNavigator';

const Stack = createNativeStackNavigator<RootParams>();

/** Shows the app to whoever is signed in, and the way in to everybody else. */
export function BaseNavigator() {
  const isInitialized = useAppSelector(selectIsAppInitialized);
  const isSignedIn = useAppSelector(selectIsLoggedIn);
  const [isReady, setIsReady] = useState(false);
  const dispatch = useAppDispatch();

  // Signing out lowers the flag, so it is raised again for the next player.
  useEffect(() => {
    if (isReady && isSignedIn) dispatch(appNavigatorLoaded());
  }, [isReady, isSignedIn, dispatch]);

  useEffect(
    () => () => {
      isReadyRef.current = false;
    },
    [],
  );

  if (!isInitialized) return null;
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={navigationTheme}
      onReady={() => {
        crashReporter.followNavigation(navigationRef);
        isReadyRef.current = true;
        setIsReady(true);
      }}
      onUnhandledAction={({type, payload}) =>
        logger.warn('Nowhere to go', type, (payload as {name?: string} | undefined)?.name)
      }
    >
      <Stack.Navigator screenOptions={{headerShown: false}}>
        {isSignedIn ? (
          <>
            <Stack.Screen name="App" component={AppNavigator} options={{animation: 'fade'}} />
            <Stack.Group screenOptions={{presentation: 'modal'}}>
              <Stack.Screen name="MatchroomModal" component={AppNavigator} />
              <Stack.Screen name="Modal" component={AppNavigator} />
            </Stack.Group>
          </>
        ) : (
          <Stack.Screen name="Intro" component={IntroNavigator} options={{animation: 'fade'}} />
        )}
      </Stack.Navigator>
    </NavigationContainer>
  );
}
