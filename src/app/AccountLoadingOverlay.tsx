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
 * How long the overlay shows only a progress indicator. After that, it shows an error with a
 * "Retry" button. The app resends the account request after 5 seconds without a response, so leave
 * some time for the second attempt.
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
  // Don't show the error while offline, because the connection warning already explains the delay.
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
