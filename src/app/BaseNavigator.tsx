import {NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {useEffect, useLayoutEffect, useRef, useState} from 'react';
import {View} from 'react-native';
import {useStore} from 'react-redux';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {selectIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {IntroNavigator} from '#/intro/IntroNavigator';
import {getModalId, isReadyRef, navigationRef} from '#/navigation/navigationService';
import {returnToOpenRoutes} from '#/navigation/returnToOpenRoutes';
import type {RootParams} from '#/navigation/routes/params';
import {SLIDE_UP_OPTIONS, SWIPE_BACK_FROM_EDGE} from '#/navigation/routes/routeOptions';
import {savedNavigationState} from '#/navigation/savedNavigationState';
import {appNavigatorLoaded, selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {navigationTheme} from '#/navigation/theme';
import {trackScreenView} from '#/navigation/trackScreenView';
import {crashReporter} from '#/platform/crashReporter';
import {device} from '#/platform/device';
import {UpdateApp} from '#/shell/update/UpdateAppScreen';
import {useAppVersion} from '#/shell/update/useAppVersion';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {HiddenBehindSheets} from '#/ui/sheets/HiddenBehindSheets';
import {AccountLoadingOverlay} from './AccountLoadingOverlay';
import {SplashImage} from './SplashImage';

const Stack = createNativeStackNavigator<RootParams>();

/** Loads the code of the app's screens only after a sign-in, because the intro doesn't need it. */
const loadAppNavigator = () =>
  (require('./AppNavigator') as typeof import('./AppNavigator')).AppNavigator;

/** Returns a function that tracks the current screen if its route name has changed. */
function useTrackScreenViews() {
  const lastRouteName = useRef<string>(undefined);
  return () => {
    const {name, params} = navigationRef.getCurrentRoute() ?? {};
    if (params && name !== lastRouteName.current) trackScreenView(params);
    lastRouteName.current = name;
  };
}

/**
 * Shows the app to signed-in players, and the intro to everyone else. The app's screens are mounted
 * immediately, but stay covered until the account has loaded.
 */
export function BaseNavigator() {
  const isInitialized = useAppSelector(selectIsAppInitialized);
  const isSignedIn = useAppSelector(selectIsLoggedIn);
  const isAccountKnown = useAppSelector(state => Boolean(selectCurrentUserId(state)));
  const isNavigatorLoaded = useAppSelector(selectIsAppNavigatorLoaded);
  const {updateRequired, appLink} = useAppVersion();
  const [isReady, setIsReady] = useState(false);
  const trackCurrentScreen = useTrackScreenViews();
  const dispatch = useAppDispatch();
  const store = useStore();

  // Links and notifications can open screens only after `appNavigatorLoaded` was dispatched.
  // Signing out resets that state, so dispatch the action again when the next player signs in.
  useEffect(() => {
    if (isReady && isSignedIn && isAccountKnown) dispatch(appNavigatorLoaded());
  }, [isReady, isSignedIn, isAccountKnown, dispatch]);

  // When this root view unmounts, links and notifications must wait until the next root view is
  // ready. Use a layout effect, because the navigation state is already gone when other effects are
  // cleaned up.
  useLayoutEffect(
    () => () => {
      savedNavigationState.save(store);
      isReadyRef.current = false;
      dispatch(appNavigatorLoaded(false));
    },
    [dispatch, store],
  );

  if (!isInitialized) return device.platform === 'android' && <SplashImage />;
  if (updateRequired === null) {
    return (
      <View style={{flex: 1, justifyContent: 'center'}}>
        <ProgressIndicator />
      </View>
    );
  }
  const mustUpdate = Boolean(updateRequired && appLink);
  const isCovered = isSignedIn && !isNavigatorLoaded && !mustUpdate;
  return (
    <>
      <HiddenBehindSheets isCovered={isCovered}>
        <NavigationContainer
          ref={navigationRef}
          initialState={savedNavigationState.get(store)}
          theme={navigationTheme}
          // Otherwise, the title of the browser's tab would be the name of a route.
          documentTitle={{enabled: false}}
          onReady={() => {
            crashReporter.trackNavigation(navigationRef);
            isReadyRef.current = true;
            setIsReady(true);
            trackCurrentScreen();
          }}
          onStateChange={trackCurrentScreen}
          onUnhandledAction={({type, payload}) =>
            logger.warn(
              'No navigator handles this action:',
              type,
              (payload as {name?: string} | undefined)?.name,
            )
          }
        >
          <Stack.Navigator
            screenOptions={{...SWIPE_BACK_FROM_EDGE, headerShown: false}}
            UNSTABLE_router={returnToOpenRoutes}
          >
            {updateRequired && appLink ? (
              <Stack.Screen name="Update">{() => <UpdateApp appLink={appLink} />}</Stack.Screen>
            ) : isSignedIn ? (
              <>
                <Stack.Screen
                  name="App"
                  getComponent={loadAppNavigator}
                  options={{animation: 'fade'}}
                />
                {(['MatchroomModal', 'Modal'] as const).map(name => (
                  <Stack.Screen
                    key={name}
                    name={name}
                    getId={getModalId}
                    getComponent={loadAppNavigator}
                    options={SLIDE_UP_OPTIONS}
                  />
                ))}
              </>
            ) : (
              <Stack.Screen name="Intro" component={IntroNavigator} options={{animation: 'fade'}} />
            )}
          </Stack.Navigator>
        </NavigationContainer>
      </HiddenBehindSheets>
      {isCovered && <AccountLoadingOverlay />}
    </>
  );
}
