import {navigationRef, openModal} from './navigationService';
import type {RouteParams} from './routes/params';
import {getFocusedMatchId} from './useFocusedRouteName';

/** Asks whether a player takes part in a found match. */
export const openCheckin = (params: RouteParams['MatchCheckin']) =>
  openModal('Modal', 'MatchCheckin', params);

/** With a `userId` the match is seen from that player's side. */
export const openMatchroom = (matchId: string, userId?: string) =>
  openModal('MatchroomModal', 'Matchroom', {matchId, ...(userId && {userId})});

/** Opens the player's next match, in the place of the last one: nobody closes a room for each. */
export function goToMatchroom(matchId: string): void {
  const previousMatchId = getFocusedMatchId();
  if (previousMatchId && previousMatchId !== matchId) navigationRef.current?.goBack();
  openMatchroom(matchId);
}
