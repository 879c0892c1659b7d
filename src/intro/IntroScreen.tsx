/*
 * Picks one view for a player who isn't inside the app yet, based on the sign-in phase, the
 * network and the login state in the store. The checks run from the most to the least specific,
 * and the first match wins.
 */
import type {ReactNode} from 'react';
import {View} from 'react-native';
import {selectIsFetching, selectIsLoggedIn, selectSignInPhase} from '#/auth/tokens/selectors';
import {selectIsOnline} from '#/core/device/connectivity';
import {initApp} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {LoginScreen} from './LoginScreen';
import {OfflineScreen} from './OfflineScreen';
import {SignInError} from './SignInError';

const Centered = ({children}: {children: ReactNode}) => (
  <View style={{flex: 1, justifyContent: 'center'}}>{children}</View>
);

/** Shows the login screen, or the progress and errors of a sign-in that is still running. */
export function IntroScreen() {
  const phase = useAppSelector(selectSignInPhase);
  const isFetching = useAppSelector(selectIsFetching);
  const isOnline = useAppSelector(selectIsOnline);
  const isLoggedIn = useAppSelector(selectIsLoggedIn);
  const dispatch = useAppDispatch();
  // Checked before the network, so a running sign-in or sign-out keeps its progress indicator even
  // if the connection drops.
  if (phase === 'signingIn' || phase === 'signingOut') {
    return (
      <Centered>
        <ProgressIndicator />
      </Centered>
    );
  }
  // Comes before the server error, because a failing server can't be told from a missing network
  // while the device is offline.
  if (!isOnline || phase === 'unanswered') return <OfflineScreen />;
  if (phase === 'serverFailing') {
    return (
      <Centered>
        <SignInError isRetrying={isFetching} onRetry={() => dispatch(initApp())} />
      </Centered>
    );
  }
  // An earlier sign-in error doesn't need a branch here: the phase is "idle" again, and the login
  // screen appears.
  return isLoggedIn ? null : <LoginScreen />;
}
