import {useEffect, useState} from 'react';
import {StyleSheet} from 'react-native';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import {SignInError} from '#/intro/SignInError';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';

/**
 * If the request for the account gets no response, it is sent again after 5 seconds. Wait a little
 * longer, so that the second request can succeed.
 */
const SLOW_LOADING_MS = 8000;

const Overlay = styled.View`
  justify-content: center;
  background-color: ${theme.body};
`;

/** Covers the screens while the account is loading, because most actions need the user's ID. */
export function AccountLoadingOverlay() {
  const [isSlow, setIsSlow] = useState(false);
  const {isRevalidating, revalidate} = useSessionRefresh('session_start');
  // While offline, the connection warning already explains the delay.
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
