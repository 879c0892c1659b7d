import {useEffect} from 'react';
import {shallowEqual} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {HUB_TYPES, isChannelTypeIn} from '#/chat/state/addressing/channelTypes';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {selectChannelCounters} from '#/chat/state/counters/selectors';
import {markAsRead} from '#/chat/state/counters/thunks';
import {selectHasLoadedHistoryPage} from '#/chat/state/history/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {selectSendingMessages} from '#/chat/state/messages/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {buildMessageStream} from './messageStream';
import {type HistoryOptions, useHistory} from './useHistory';

/** Returns the rows of a channel, and the progress of loading its history. */
export function useMessages({channelId, isAtEnd}: HistoryOptions) {
  const channel = {channelId};
  const {messages, ...history} = useHistory({channelId, isAtEnd});
  const sending = useAppSelector(
    state => Object.values(selectSendingMessages(state, channel) ?? {}),
    shallowEqual,
  );
  const isHub = useAppSelector(state =>
    isChannelTypeIn(HUB_TYPES, selectChannelType(state, channel)),
  );
  const {isComplete, staleMessageCount} = history;
  const messageStream = buildMessageStream({messages, sending, isComplete, isHub});
  const oldestLoadedId = messages[staleMessageCount]?.id;
  /** The number of rows for the stale messages, including the dividers between days. */
  const staleRowCount =
    staleMessageCount && messageStream.findIndex(({id}) => id === oldestLoadedId);
  return {messageStream, staleRowCount, ...history};
}

/** Returns the time of the last message if the user hasn't read it yet. */
function selectUnreadTimestamp(state: RootState, channel: WithChannelId) {
  const {unreadMessages, lastSeen, lastSent} = selectChannelCounters(state, channel) ?? {};
  const isRead = unreadMessages === 0 || (lastSeen && lastSent && lastSeen >= lastSent);
  return isRead ? undefined : lastSent;
}

/**
 * While the user is reading a channel, marks it as read. Repeats this after each new message. Waits
 * for the first page of history after each connect, because the screen might lack unread messages
 * until then.
 */
export function useMarkAsRead(channelId: string, isBeingRead: boolean): void {
  const dispatch = useAppDispatch();
  const unreadTimestamp = useAppSelector(state =>
    isBeingRead && selectIsConnected(state) && selectHasLoadedHistoryPage(state, {channelId})
      ? selectUnreadTimestamp(state, {channelId})
      : undefined,
  );
  useEffect(() => {
    if (unreadTimestamp) dispatch(markAsRead({channelId}));
  }, [dispatch, channelId, unreadTimestamp]);
}
