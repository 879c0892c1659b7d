import {navigate} from './navigationService';
import type {RouteParams} from './routes/params';

/** Lays the question whether a player takes part in a found match over whatever is open. */
export const openCheckin = (params: RouteParams['MatchCheckin']) =>
  navigate('Modal', {screen: 'MatchCheckin', params});

/** With a `userId` the match is seen from that player's side. */
export const openMatchroom = (matchId: string, userId?: string) =>
  navigate('MatchroomModal', {screen: 'Matchroom', params: {matchId, ...(userId && {userId})}});
