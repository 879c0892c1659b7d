/*
 * Keeps two record stores, one for pins and one for the reactions to each message. Pins are merged
 * in from the pinned event and from the successful responses of two trackers, and deleted by the
 * unpinned event. Reactions are replaced by history pages, then adjusted for one user at a time by
 * the add and remove events.
 */
import {addIds, removeIds} from '#/core/lists';
import {getOwn, isSafeKey} from '#/core/records';
import {
  makeDeleteEntities,
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  omitRecords,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {type HistoryPage, receiveHistoryMessagesAction} from '../history/actions';
import type {Reactions} from '../messages/types';
import type {WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {getPinnedMessagesTracker, readPinsTracker} from './trackers';

const mergePins = makeMergeEntities('pins');

export const pins = makeReducer<Records<actions.Pin>>(makeEmptyObject, {
  [getPinnedMessagesTracker.actionTypes.SUCCESS]: mergePins,
  [readPinsTracker.actionTypes.SUCCESS]: mergePins,
  [actions.pinned.type]: mergePins,
  [actions.unpinned.type]: makeDeleteEntities('pins'),
});

const createReactionReducer =
  (updateIds: typeof addIds) =>
  (
    state: Records<Reactions>,
    {payload: {messageId, emojiId, userId}}: WithPayload<actions.ReactionEvent>,
  ) => {
    // Both ids become object keys below, so an event with an unsafe key leaves the state as it is.
    if (!isSafeKey(messageId) || !isSafeKey(emojiId)) return state;
    const reactions = getOwn(state, messageId) ?? {};
    const userIds = updateIds(reactions[emojiId], [userId]);
    // An emoji without users loses its key: removing u1 from {e1: ['u1']} gives {}, and the
    // message keeps that empty record.
    const nextReactions =
      userIds.length > 0 ? {...reactions, [emojiId]: userIds} : omitRecords(reactions, [emojiId]);
    return {...state, [messageId]: nextReactions};
  };

export const messageReactions = makeReducer<Records<Reactions>>(makeEmptyObject, {
  // A history page contains all reactions to its messages. Replace the stored reactions, because
  // some of them might have been removed.
  [receiveHistoryMessagesAction.type]: (state, {payload}: WithPayload<HistoryPage>) => ({
    ...omitRecords(state, Object.keys(payload.messages)),
    ...payload.messageReactions,
  }),
  [actions.addReaction.type]: createReactionReducer(addIds),
  [actions.removeReaction.type]: createReactionReducer(removeIds),
});
