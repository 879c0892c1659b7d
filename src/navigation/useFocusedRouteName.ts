import {useSyncExternalStore} from 'react';
import {navigationRef} from './navigationService';
import type {RouteParams} from './routes/params';

const subscribe = (listener: () => void) => navigationRef.addListener('state', listener);
const getCurrentRouteName = () => navigationRef.current?.getCurrentRoute()?.name;

/** Returns the name of the visible route, or undefined until the container has mounted. */
export const useFocusedRouteName = () => useSyncExternalStore(subscribe, getCurrentRouteName);

/** Returns the ID of the match whose match room is visible. */
export function getFocusedMatchId(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Matchroom' ? (params as RouteParams['Matchroom']).matchId : undefined;
}

export const useFocusedMatchId = () => useSyncExternalStore(subscribe, getFocusedMatchId);

/** Returns the ID of the match or tournament whose check-in is visible. */
export function getFocusedCheckinId(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  if (name !== 'MatchCheckin') return undefined;
  const {matchId, championshipId} = params as RouteParams['MatchCheckin'];
  return matchId ?? championshipId;
}

export const useFocusedCheckinId = () => useSyncExternalStore(subscribe, getFocusedCheckinId);

/** Returns the ID of the channel whose chat screen is visible. */
export function getFocusedChannelId(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Messages' ? (params as RouteParams['Messages']).channelId : undefined;
}
