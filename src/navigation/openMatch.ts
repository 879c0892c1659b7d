import {navigationRef, openModal} from './navigationService';
import type {RouteParams} from './routes/params';
import {getFocusedMatchId} from './useFocusedRouteName';

/** Opens the screen where the player accepts or declines a found match. */
export const openCheckin = (params: RouteParams['MatchCheckin']) =>
  openModal('Modal', 'MatchCheckin', params);

/** Opens a match room. With `userId`, shows the match from that player's perspective. */
export const openMatchroom = (matchId: string, userId?: string) =>
  openModal('MatchroomModal', 'Matchroom', {matchId, ...(userId && {userId})});

/**
 * Opens the player's next match. Closes the previous match room, so that match rooms don't pile up.
 */
export function goToMatchroom(matchId: string): void {
  const previousMatchId = getFocusedMatchId();
  if (previousMatchId && previousMatchId !== matchId) navigationRef.current?.goBack();
  openMatchroom(matchId);
}
