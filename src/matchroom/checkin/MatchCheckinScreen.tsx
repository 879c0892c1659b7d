import {useIsFocused} from '@react-navigation/native';
import {useEffect} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {dismissOverlays} from '#/ui/overlays';
import {FoundMatch} from './FoundMatch';
import {ProposedTeam} from './ProposedTeam';

/**
 * How often to dismiss overlays while the check-in is in front, because another one can still open.
 * For example, the reasons for a report open only after the post's options have closed.
 */
const DISMISS_INTERVAL_MS = 500;

/** The screen on which players accept a found match or a proposed team. */
export function MatchCheckin({route}: ScreenProps<'MatchCheckin'>) {
  const {matchId, championshipId, hasOpenedItself = false} = route.params ?? {};
  const isFocused = useIsFocused();
  const userId = useAppSelector(selectCurrentUserId);
  // Close all sheets and dialogs, because they would cover the check-in while its time runs out.
  useEffect(() => {
    if (!isFocused) return;
    dismissOverlays();
    const timer = setInterval(dismissOverlays, DISMISS_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [isFocused]);

  if (!userId) return null;
  const props = {userId, hasOpenedItself};
  if (matchId) return <FoundMatch key={matchId} matchId={matchId} {...props} />;
  if (!championshipId) return null;
  return <ProposedTeam key={championshipId} championshipId={championshipId} {...props} />;
}
