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
import {sendMessageTracker} from './tracker';
import type {Message} from './types';

type Arrival = WithPayload<{message: Message}>;
type Lists = Records<string[]>;

const CONFIRMED = sendMessageTracker.actionTypes.SUCCESS;

const store = (state: Records<Message>, {payload: {message}}: Arrival) =>
  isSafeKey(message.id) ? {...state, [message.id]: message} : state;

export const messages = makeReducer<Records<Message>>(makeEmptyObject, {
  [CONFIRMED]: store,
  [receiveMessageAction.type]: store,
  [receiveHistoryMessagesAction.type]: (state, {payload}: WithPayload<HistoryPage>) => ({
    ...state,
    ...payload.messages,
  }),
  [getPinnedMessagesTracker.actionTypes.SUCCESS]: makeMergeEntities('messages'),
  [messageEdited.type]: makeMergeEntities('messages'),
  ...clearOnReconnect,
});

/** A message may come again, and a repeated one may be confirmed after later ones. */
function append(state: Lists, {payload: {message}}: Arrival): Lists {
  const {channelId, id} = message;
  const held = getOwn(state, channelId) ?? [];
  if (!isSafeKey(channelId) || !isSafeKey(id) || held.includes(id)) return state;
  let place = held.length;
  while (isEarlierArchiveId(id, held[place - 1])) place--;
  return {...state, [channelId]: [...held.slice(0, place), id, ...held.slice(place)]};
}

/** A page may overlap with the page after it, and with what arrived while it was under way. */
function addPage(state: Lists, {payload: {channelId, messages}}: WithPayload<HistoryPage>): Lists {
  const ids = [...new Set([...Object.keys(messages), ...(getOwn(state, channelId) ?? [])])];
  return {...state, [channelId]: ids.every(isArchiveId) ? ids.sort() : ids};
}

/** The loaded messages of each channel, each once, the oldest first. */
export const channelMessageIds = makeReducer<Lists>(makeEmptyObject, {
  [CONFIRMED]: append,
  [receiveMessageAction.type]: append,
  [receiveHistoryMessagesAction.type]: addPage,
  [clearHistory.type]: (state, {payload}) => omitRecords(state, [payload.channelId]),
  [messageDeleted.type]: (state, {payload: {channelId, messageIds}}) => {
    const held = getOwn(state, channelId);
    return held ? {...state, [channelId]: removeIds(held, messageIds)} : state;
  },
  ...clearOnReconnect,
  ...removeWithRoom(),
});
