import {useIsFocused} from '@react-navigation/native';
import {useEffect} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {dismissOverlays} from '#/ui/overlays';
import {FoundMatch} from './FoundMatch';
import {ProposedTeam} from './ProposedTeam';

/** How long a sheet takes to close. Another overlay can then open and must be dismissed, too. */
const SHEET_CLOSE_MS = 500;

/** The screen on which players accept a found match or a proposed team. */
export function MatchCheckin({route}: ScreenProps<'MatchCheckin'>) {
  const {matchId, championshipId, hasOpenedItself = false} = route.params ?? {};
  const isFocused = useIsFocused();
  const userId = useAppSelector(selectCurrentUserId);
  // Close all sheets and dialogs, because they would cover the check-in while its time runs out.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new check-in must become visible
  useEffect(() => {
    if (!isFocused) return;
    dismissOverlays();
    const timer = setTimeout(dismissOverlays, SHEET_CLOSE_MS);
    return () => clearTimeout(timer);
  }, [isFocused, matchId, championshipId]);

  if (!userId) return null;
  const props = {userId, hasOpenedItself};
  if (matchId) return <FoundMatch key={matchId} matchId={matchId} {...props} />;
  if (!championshipId) return null;
  return <ProposedTeam key={championshipId} championshipId={championshipId} {...props} />;
}
