import {removeIds} from '#/core/lists';
import {getOwn, isSafeKey} from '#/core/records';
import {
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  omitRecords,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {clearHistory, type HistoryPage, receiveHistoryMessagesAction} from '../history/actions';
import {getPinnedMessagesTracker} from '../operations/trackers';
import {clearOnReconnect, removeWithRoom, type WithPayload} from '../sliceHandlers';
import {messageDeleted, messageEdited, receiveMessageAction} from './actions';
import {isArchiveId, isEarlierArchiveId} from './archiveIds';
import {sendMessageTracker} from './sendMessageTracker';
import type {Message} from './types';

type MessageAction = WithPayload<{message: Message}>;
type MessageIdsByChannel = Records<string[]>;

const MESSAGE_CONFIRMED = sendMessageTracker.actionTypes.SUCCESS;

const addMessage = (state: Records<Message>, {payload: {message}}: MessageAction) =>
  isSafeKey(message.id) ? {...state, [message.id]: message} : state;

export const messages = makeReducer<Records<Message>>(makeEmptyObject, {
  [MESSAGE_CONFIRMED]: addMessage,
  [receiveMessageAction.type]: addMessage,
  [receiveHistoryMessagesAction.type]: (state, {payload}: WithPayload<HistoryPage>) => ({
    ...state,
    ...payload.messages,
  }),
  [getPinnedMessagesTracker.actionTypes.SUCCESS]: makeMergeEntities('messages'),
  [messageEdited.type]: makeMergeEntities('messages'),
  ...clearOnReconnect,
});

/**
 * Inserts a message in the order of the archive ids, unless it is already in the list. A resent
 * message can arrive after newer ones, so it doesn't always belong at the end.
 */
function insertMessageId(
  state: MessageIdsByChannel,
  {payload: {message}}: MessageAction,
): MessageIdsByChannel {
  const {channelId, id} = message;
  const currentIds = getOwn(state, channelId) ?? [];
  if (!isSafeKey(channelId) || !isSafeKey(id) || currentIds.includes(id)) return state;
  let index = currentIds.length;
  while (isEarlierArchiveId(id, currentIds[index - 1])) index--;
  return {...state, [channelId]: [...currentIds.slice(0, index), id, ...currentIds.slice(index)]};
}

/** Adds a page without duplicates, because some of its messages can already be in the store. */
function mergePageIds(
  state: MessageIdsByChannel,
  {payload: {channelId, messages}}: WithPayload<HistoryPage>,
): MessageIdsByChannel {
  const ids = [...new Set([...Object.keys(messages), ...(getOwn(state, channelId) ?? [])])];
  return {...state, [channelId]: ids.every(isArchiveId) ? ids.sort() : ids};
}

/** The ids of the loaded messages in each channel, oldest first and without duplicates. */
export const channelMessageIds = makeReducer<MessageIdsByChannel>(makeEmptyObject, {
  [MESSAGE_CONFIRMED]: insertMessageId,
  [receiveMessageAction.type]: insertMessageId,
  [receiveHistoryMessagesAction.type]: mergePageIds,
  [clearHistory.type]: (state, {payload}) => omitRecords(state, [payload.channelId]),
  [messageDeleted.type]: (state, {payload: {channelId, messageIds}}) => {
    const currentIds = getOwn(state, channelId);
    return currentIds ? {...state, [channelId]: removeIds(currentIds, messageIds)} : state;
  },
  ...clearOnReconnect,
  ...removeWithRoom(),
});
