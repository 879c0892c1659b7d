import {useEffect, useState} from 'react';
import {StyleSheet} from 'react-native';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import {SignInError} from '#/intro/SignInError';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';

/** Enough for a call that hangs, and another one that doesn't. */
const SLOW_LOADING_MS = 8000;

const Overlay = styled.View`
  justify-content: center;
  background-color: ${theme.body};
`;

/** Lies over the screens until they know who uses them, without which they'd lose what is done. */
export function AccountLoadingOverlay() {
  const [isSlow, setIsSlow] = useState(false);
  const {isRevalidating, revalidate} = useSessionRefresh('session_start');
  // Without a network the warning tells why it takes long.
  const isOnline = useAppSelector(selectIsOnline);
  useEffect(() => {
    if (!isOnline) return;
    const timer = setTimeout(() => setIsSlow(true), SLOW_LOADING_MS);
    return () => {
      clearTimeout(timer);
      setIsSlow(false);
    };
  }, [isOnline]);
  return (
    <Overlay style={StyleSheet.absoluteFill} testID="accountCover">
      {isSlow ? (
        <SignInError isRetrying={isRevalidating} onRetry={revalidate} />
      ) : (
        <ProgressIndicator />
      )}
    </Overlay>
  );
}
