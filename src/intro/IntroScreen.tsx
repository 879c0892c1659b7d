import {View} from 'react-native';
import {selectIsFetching, selectIsLoggedIn, selectIsSignInDelayed} from '#/auth/tokens/selectors';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {LoginScreen} from './LoginScreen';
import {OfflineScreen} from './OfflineScreen';

/** What somebody who isn't signed in sees: the way in, unless there is something to wait for. */
export function IntroScreen() {
  const isFetching = useAppSelector(selectIsFetching);
  const isDelayed = useAppSelector(selectIsSignInDelayed);
  const isOnline = useAppSelector(selectIsOnline);
  const isLoggedIn = useAppSelector(selectIsLoggedIn);
  if (isFetching && !isDelayed) {
    return (
      <View style={{flex: 1, alignItems: 'center', justifyContent: 'center'}}>
        <ProgressIndicator />
      </View>
    );
  }
  if (!isOnline || isDelayed) return <OfflineScreen />;
  return isLoggedIn ? null : <LoginScreen />;
}
