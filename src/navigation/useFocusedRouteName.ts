import {useSyncExternalStore} from 'react';
import {navigationRef} from './navigationService';
import type {RouteParams} from './routes/params';

const onChange = (listener: () => void) => navigationRef.addListener('state', listener);
const current = () => navigationRef.current?.getCurrentRoute()?.name;

/** The name of the one screen that the player looks at; nothing before the container is up. */
export const useFocusedRouteName = () => useSyncExternalStore(onChange, current);

/** The match in whose room the player is. */
export function focusedRoom(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Matchroom' ? (params as RouteParams['Matchroom']).matchId : undefined;
}

export const useFocusedRoom = () => useSyncExternalStore(onChange, focusedRoom);

/** The channel whose chat fills the screen. */
export function focusedChat(): string | undefined {
  const {name, params} = navigationRef.current?.getCurrentRoute() ?? {};
  return name === 'Messages' ? (params as RouteParams['Messages']).channelId : undefined;
}
