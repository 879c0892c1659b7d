import {useEffect} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {dismissOverlays} from '#/ui/overlays';
import {FoundMatch} from './FoundMatch';
import {ProposedTeam} from './ProposedTeam';

/** What follows a sheet comes when that has left. */
const SHEET_CLOSE_MS = 500;

/** Asks the player to take part in what has been found. */
export function MatchCheckin({route}: ScreenProps<'MatchCheckin'>) {
  const {matchId, championshipId} = route.params ?? {};
  const userId = useAppSelector(selectCurrentUserId);
  // The question can't wait until the player has closed what lies over every screen.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next question uncovers it anew
  useEffect(() => {
    dismissOverlays();
    const timer = setTimeout(dismissOverlays, SHEET_CLOSE_MS);
    return () => clearTimeout(timer);
  }, [matchId, championshipId]);

  if (!userId) return null;
  if (matchId) return <FoundMatch key={matchId} matchId={matchId} userId={userId} />;
  if (!championshipId) return null;
  return <ProposedTeam key={championshipId} championshipId={championshipId} userId={userId} />;
}
