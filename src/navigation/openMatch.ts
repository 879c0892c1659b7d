import {navigationRef, openModal, replace} from './navigationService';
import type {RouteParams} from './routes/params';

/** Asks whether a player takes part in a found match. One question takes the place of another. */
export function openCheckin(params: RouteParams['MatchCheckin']): void {
  const isAsked = navigationRef.current?.getCurrentRoute()?.name === 'MatchCheckin';
  if (isAsked) replace('Modal', {screen: 'MatchCheckin', params});
  else openModal('Modal', 'MatchCheckin', params);
}

/** With a `userId` the match is seen from that player's side. */
export const openMatchroom = (matchId: string, userId?: string) =>
  openModal('MatchroomModal', 'Matchroom', {matchId, ...(userId && {userId})});
