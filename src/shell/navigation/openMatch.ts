import type {RouteParams} from '#/shell/routes/params';
import {navigate} from './navigationService';

/** Lays the question whether a player takes part in a found match over whatever is open. */
export const openCheckin = (params: RouteParams['MatchCheckin']) =>
  navigate('Modal', {screen: 'MatchCheckin', params});

export const openMatchroom = (matchId: string) =>
  navigate('MatchroomModal', {screen: 'Matchroom', params: {matchId}});
