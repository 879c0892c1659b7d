/*
 * Reads a channel's unread count, or 0 without an id or a count.
 */
import {selectUnreadMessages} from '#/chat/state/counters/selectors';
import {useAppSelector} from '#/core/store/hooks';

export const useUnread = (channelId?: string): number =>
  useAppSelector(state => (channelId && selectUnreadMessages(state, {channelId})) || 0);
