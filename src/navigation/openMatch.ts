import {openModal} from './navigationService';
import type {RouteParams} from './routes/params';

/** Asks whether a player takes part in a found match. */
export const openCheckin = (params: RouteParams['MatchCheckin']) =>
  openModal('Modal', 'MatchCheckin', params);

/** With a `userId` the match is seen from that player's side. */
export const openMatchroom = (matchId: string, userId?: string) =>
  openModal('MatchroomModal', 'Matchroom', {matchId, ...(userId && {userId})});
