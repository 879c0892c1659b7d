import {useEffect, useState} from 'react';
import {shallowEqual} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {HUB_TYPES, isAmong} from '#/chat/state/addressing/channelTypes';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {markAsRead} from '#/chat/state/counters/commands';
import {selectChannelCounters} from '#/chat/state/counters/selectors';
import {loadMoreMessages} from '#/chat/state/history/commands';
import * as history from '#/chat/state/history/selectors';
import type {OfChannel} from '#/chat/state/ids';
import * as select from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {type Bridged, bridgeGap, type Stored} from './bridgeGap';
import {buildMessageStream} from './messageStream';

/** Pages that only bring back what is on screen already may be larger. */
const REFILL_SIZE = 100;

const selectStored = (state: RootState, channel: OfChannel): Stored => ({
  messages: history
    .selectGaplessMessageIds(state, channel)
    .map(id => state.messages[id] as Message),
  hasPage: history.selectHasRequestedHistory(state, channel),
  isComplete: history.selectIsHistoryComplete(state, channel),
});

const isSame = (a: Stored, b: Stored) =>
  a.hasPage === b.hasPage &&
  a.isComplete === b.isComplete &&
  a.messages.length === b.messages.length &&
  a.messages.every((message, place) => message === b.messages[place]);

function useBridged(channelId: string): Bridged {
  const stored = useAppSelector(state => selectStored(state, {channelId}), isSame);
  const [bridged, setBridged] = useState<Bridged>({stored, held: []});
  if (bridged.stored !== stored) setBridged(bridgeGap(bridged, stored));
  return bridged;
}

/** The lines of a channel, and the loading of its history. */
export function useMessages({channelId}: OfChannel) {
  const dispatch = useAppDispatch();
  const channel = {channelId};
  const {stored, held} = useBridged(channelId);
  const sending = useAppSelector(
    state => Object.values(select.selectSendingMessages(state, channel) ?? {}),
    shallowEqual,
  );
  const isHub = useAppSelector(state => isAmong(HUB_TYPES, selectChannelType(state, channel)));
  const hasFailed = useAppSelector(state => history.selectHasHistoryFailed(state, channel));
  const socketIsConnected = useAppSelector(selectIsConnected);
  const {hasPage, isComplete} = stored;
  const oldestId = stored.messages[0]?.id;
  const isRefilling = hasPage && held.length > 0;

  // Each page is asked for once: one that fails, or brings nothing new, leads to no other.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new oldest message is a page's arrival
  useEffect(() => {
    if (!socketIsConnected) return;
    if (!hasPage) dispatch(loadMoreMessages({channelId}));
    else if (isRefilling) dispatch(loadMoreMessages({channelId, howMany: REFILL_SIZE}));
  }, [dispatch, channelId, socketIsConnected, hasPage, isRefilling, oldestId]);

  return {
    messageStream: buildMessageStream({
      messages: [...held, ...stored.messages],
      ...{sending, isComplete, isHub},
    }),
    oldestId,
    isComplete,
    hasFailed,
    socketIsConnected,
    loadOlder: () => void dispatch(loadMoreMessages({channelId})),
  };
}

/** The time of the last message, while the user hasn't read up to it. */
function selectUnreadUpTo(state: RootState, channel: OfChannel) {
  const {unreadMessages, lastSeen, lastSent} = selectChannelCounters(state, channel) ?? {};
  const isRead = unreadMessages === 0 || (lastSeen && lastSent && lastSeen >= lastSent);
  return isRead ? undefined : lastSent;
}

/** Marks a channel as read, and again with every message, while somebody is reading it. */
export function useMarkAsRead(channelId: string, isBeingRead: boolean): void {
  const dispatch = useAppDispatch();
  const upTo = useAppSelector(state =>
    isBeingRead && selectIsConnected(state) ? selectUnreadUpTo(state, {channelId}) : undefined,
  );
  useEffect(() => {
    if (upTo) dispatch(markAsRead({channelId}));
  }, [dispatch, channelId, upTo]);
}
