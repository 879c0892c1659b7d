import {useSyncExternalStore} from 'react';
import {navigationRef} from './navigationService';
import type {RouteParams} from './routes/params';

const subscribe = (listener: () => void) => navigationRef.addListener('state', listener);
const getCurrentRouteName = () => navigationRef.current?.getCurrentRoute()?.name;

/** The name of the one screen that the player looks at; nothing before the container is up. */
export const useFocusedRouteName = () => useSyncExternalStore(subscribe, getCurrentRouteName);

/** The match in whose room the player is. */
export function getFocusedMatchId(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Matchroom' ? (params as RouteParams['Matchroom']).matchId : undefined;
}

export const useFocusedMatchId = () => useSyncExternalStore(subscribe, getFocusedMatchId);

/** The channel whose chat fills the screen. */
export function getFocusedChannelId(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Messages' ? (params as RouteParams['Messages']).channelId : undefined;
}
