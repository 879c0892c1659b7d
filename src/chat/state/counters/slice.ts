import {getOwn, isSafeKey} from '#/core/records';
import {makeEmptyObject, makeReducer} from '#/core/store/recordStoreHelpers';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {type HistoryPage, receiveHistoryMessagesAction} from '../history/actions';
import type {WithChannelId} from '../ids';
import {receiveMentionAction, receiveMessageAction} from '../messages/actions';
import {isEarlierArchiveId} from '../messages/archiveIds';
import {sendMessageTracker} from '../messages/sendMessageTracker';
import type {EscapedText, Message} from '../messages/types';
import {removeWithRoom, type WithPayload} from '../sliceHandlers';
import {xmlEscape, xmlUnescape} from '../xmlTemplate';
import * as actions from './actions';
import type {Counter, Counters} from './types';

const PREVIEW_LENGTH = 50;

/** Unescapes the text before cutting it, so that no XML escape or emoji is cut in half. */
export const makePreview = (body: EscapedText): EscapedText =>
  xmlEscape([...xmlUnescape(body)].slice(0, PREVIEW_LENGTH).join(''));

const getPreviewFields = ({id, from, body}: Pick<Message, 'id' | 'from' | 'body'>) => ({
  preview: makePreview(body),
  preview_id: id,
  preview_from: from,
});

function updateCounter(
  state: Counters,
  {channelId}: WithChannelId,
  getNextCounter: (counter: Counter) => Counter,
) {
  const counter = getOwn(state, channelId);
  return counter ? {...state, [channelId]: getNextCounter(counter)} : state;
}

/** Updates a channel's unread count and preview after a new message. */
function countMessage(state: Counters, message: Message, isUnread: boolean): Counters {
  const {channelId} = message;
  if (!isSafeKey(channelId)) return state;
  const counter = state[channelId] ?? {channelId, channelType: getJidNodeChannelType(channelId)};
  // Ignore a resent message that is older than the latest one. `lastSent` must never decrease,
  // because `markAsRead` reports that time as the user's reading position.
  if (isEarlierArchiveId(message.id, counter.preview_id)) return state;
  // If the preview already shows this message, the unread count from the server includes it.
  const isNew = isUnread && counter.preview_id !== message.id;
  const unreadMessages = (counter.unreadMessages ?? 0) + Number(isNew);
  return {
    ...state,
    [channelId]: {
      ...counter,
      ...getPreviewFields(message),
      lastSent: message.timestamp,
      unreadMessages,
    },
  };
}

/** Whether the channel has messages after the read marker. */
export const hasUnreadAfter = (
  {lastSent = ''}: Counter,
  {timestamp}: actions.ReadMarker,
): boolean => Date.parse(timestamp) < Date.parse(lastSent);

export const counters = makeReducer<Counters>(makeEmptyObject, {
  [receiveMessageAction.type]: (state, {payload: {message, currentUserId}}) =>
    countMessage(state, message, message.from !== currentUserId),
  [sendMessageTracker.actionTypes.SUCCESS]: (state, {payload}) =>
    countMessage(state, payload.message, false),
  [receiveMentionAction.type]: (state, {payload}) =>
    updateCounter(state, payload.mention, counter => ({
      ...counter,
      unreadMentions: (counter.unreadMentions ?? 0) + 1,
    })),
  [actions.markChannelAsReadAction.type]: (state, {payload}: WithPayload<actions.ReadMarker>) =>
    updateCounter(state, payload, counter =>
      hasUnreadAfter(counter, payload)
        ? counter
        : {...counter, lastSeen: payload.timestamp, unreadMessages: 0, unreadMentions: 0},
    ),
  [actions.receiveCountersAction.type]: (state, {payload}) => ({...state, ...payload.counters}),
  [receiveHistoryMessagesAction.type]: (state, {payload}: WithPayload<HistoryPage>) => {
    const newestMessage = Object.values(payload.messages).at(-1);
    const hasPreview = Boolean(getOwn(state, payload.channelId)?.preview);
    if (!newestMessage || hasPreview) return state;
    const previewFields = getPreviewFields(newestMessage);
    return updateCounter(state, payload, counter => ({...counter, ...previewFields}));
  },
  [actions.updateChannelPreview.type]: (state, {payload}) =>
    updateCounter(state, payload, counter => ({
      ...counter,
      ...getPreviewFields({id: payload.messageId, from: payload.messageFrom, body: payload.body}),
    })),
  [actions.deleteChannelPreview.type]: (state, {payload}) =>
    updateCounter(state, payload, ({preview, preview_id, preview_from, ...counts}) => counts),
  ...removeWithRoom(),
});
