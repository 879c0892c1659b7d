import {removeIds} from '#/core/lists';
import {getOwn, isSafeKey} from '#/core/records';
import {
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {type HistoryPage, receiveHistoryMessagesAction} from '../history/actions';
import {getPinnedMessagesTracker} from '../operations/trackers';
import {droppedWithRoom, emptiedOnReconnect, type With} from '../sliceHandlers';
import {messageDeleted, messageEdited, receiveMessageAction} from './actions';
import {sendMessageTracker} from './tracker';
import type {Message} from './types';

type Arrival = With<{message: Message}>;
type Lists = Records<string[]>;

const CONFIRMED = sendMessageTracker.actionTypes.SUCCESS;

const store = (state: Records<Message>, {payload: {message}}: Arrival) =>
  isSafeKey(message.id) ? {...state, [message.id]: message} : state;

export const messages = makeReducer<Records<Message>>(makeEmptyObject, {
  [CONFIRMED]: store,
  [receiveMessageAction.type]: store,
  [receiveHistoryMessagesAction.type]: (state, {payload}: With<HistoryPage>) => ({
    ...state,
    ...payload.messages,
  }),
  [getPinnedMessagesTracker.actionTypes.SUCCESS]: makeMergeEntities('messages'),
  [messageEdited.type]: makeMergeEntities('messages'),
  ...emptiedOnReconnect,
});

/** The platform's archive numbers messages by the microsecond, so these sort as texts. */
const isArchiveId = (id: string) => /^\d{16}$/.test(id);

/** A message may come again, and a repeated one may be confirmed after later ones. */
function append(state: Lists, {payload: {message}}: Arrival): Lists {
  const {channelId, id} = message;
  const held = getOwn(state, channelId) ?? [];
  if (!isSafeKey(channelId) || !isSafeKey(id) || held.includes(id)) return state;
  const isLater = (other = '') => isArchiveId(id) && isArchiveId(other) && other > id;
  let place = held.length;
  while (isLater(held[place - 1])) place--;
  return {...state, [channelId]: [...held.slice(0, place), id, ...held.slice(place)]};
}

/** A page may overlap with the page after it, and with what arrived while it was under way. */
function addPage(state: Lists, {payload: {channelId, messages}}: With<HistoryPage>): Lists {
  const ids = [...new Set([...Object.keys(messages), ...(getOwn(state, channelId) ?? [])])];
  return {...state, [channelId]: ids.every(isArchiveId) ? ids.sort() : ids};
}

/** The loaded messages of each channel, each once, the oldest first. */
export const channelMessageIds = makeReducer<Lists>(makeEmptyObject, {
  [CONFIRMED]: append,
  [receiveMessageAction.type]: append,
  [receiveHistoryMessagesAction.type]: addPage,
  [messageDeleted.type]: (state, {payload: {channelId, messageIds}}) => {
    const held = getOwn(state, channelId);
    return held ? {...state, [channelId]: removeIds(held, messageIds)} : state;
  },
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});
