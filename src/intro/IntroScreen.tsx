import type {ReactNode} from 'react';
import {View} from 'react-native';
import {
  selectIsFetching,
  selectIsLoggedIn,
  selectIsServerFailing,
  selectIsSignInDelayed,
} from '#/auth/tokens/selectors';
import {selectIsOnline} from '#/core/device/connectivity';
import {initApp} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {LoginScreen} from './LoginScreen';
import {OfflineScreen} from './OfflineScreen';
import {SignInTrouble} from './SignInTrouble';

const Centred = ({children}: {children: ReactNode}) => (
  <View style={{flex: 1, justifyContent: 'center'}}>{children}</View>
);

/** What somebody who isn't signed in sees: the way in, unless there is something to wait for. */
export function IntroScreen() {
  const isFetching = useAppSelector(selectIsFetching);
  const isDelayed = useAppSelector(selectIsSignInDelayed);
  const isServerFailing = useAppSelector(selectIsServerFailing);
  const isOnline = useAppSelector(selectIsOnline);
  const isLoggedIn = useAppSelector(selectIsLoggedIn);
  const dispatch = useAppDispatch();
  if (isFetching && !isDelayed) {
    return (
      <Centred>
        <ProgressIndicator />
      </Centred>
    );
  }
  if (isOnline && isServerFailing) {
    return (
      <Centred>
        <SignInTrouble isTrying={isFetching} onRetry={() => dispatch(initApp())} />
      </Centred>
    );
  }
  if (!isOnline || isDelayed) return <OfflineScreen />;
  return isLoggedIn ? null : <LoginScreen />;
}
