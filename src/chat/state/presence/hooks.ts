import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';
import {selectIsGroupChat} from '../channels/selectors';
import {selectIsPresent} from '../rooms/selectors';
import {selectIsUserOnline} from '../vCards/selectors';

export interface PresenceArgs {
  userId?: string;
  /** If this channel is a room, a user counts as online only while present in that room. */
  channelId?: string;
}

export function selectIsOnlineIn(state: RootState, {channelId, userId}: PresenceArgs): boolean {
  if (!userId) return false;
  return channelId && selectIsGroupChat(state, {channelId})
    ? selectIsPresent(state, {channelId, userId})
    : selectIsUserOnline(state, {userId});
}

export const useIsPresentStatus = (presenceArgs: PresenceArgs): 'online' | 'offline' =>
  useAppSelector(state => (selectIsOnlineIn(state, presenceArgs) ? 'online' : 'offline'));
