import {useEffect, useState} from 'react';
import {StyleSheet} from 'react-native';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {selectIsOnline} from '#/core/device/connectivity';
import {useAppSelector} from '#/core/store/hooks';
import {SignInTrouble} from '#/intro/SignInTrouble';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';

/** Enough for a call that hangs, and another one that doesn't. */
const PATIENCE_MS = 8000;

const Cover = styled.View`
  justify-content: center;
  background-color: ${theme.body};
`;

/** Lies over the screens until they know who uses them, without which they'd lose what is done. */
export function AccountCover() {
  const [isLate, setIsLate] = useState(false);
  const {isRevalidating, revalidate} = useSessionRefresh('session_start');
  // Without a network the warning tells why it takes long.
  const isOnline = useAppSelector(selectIsOnline);
  useEffect(() => {
    if (!isOnline) return;
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setIsLate(false);
    };
  }, [isOnline]);
  return (
    <Cover style={StyleSheet.absoluteFill} testID="accountCover">
      {isLate ? (
        <SignInTrouble isTrying={isRevalidating} onRetry={revalidate} />
      ) : (
        <ProgressIndicator />
      )}
    </Cover>
  );
}
