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

/** A message may come again, and a repeated one may be confirmed after later ones. */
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

/** A page may overlap with the page after it, and with what arrived while it was under way. */
function mergePageIds(
  state: MessageIdsByChannel,
  {payload: {channelId, messages}}: WithPayload<HistoryPage>,
): MessageIdsByChannel {
  const ids = [...new Set([...Object.keys(messages), ...(getOwn(state, channelId) ?? [])])];
  return {...state, [channelId]: ids.every(isArchiveId) ? ids.sort() : ids};
}

/** The loaded messages of each channel, each once, the oldest first. */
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
