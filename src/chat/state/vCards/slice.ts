import {getOwn, setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  omitRecords,
  payloadCreatesFlags,
  type Records,
  resultDeletesFlags,
} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from '../connectionState';
import {joinedAction} from '../rooms/actions';
import {joinTracker, metaTracker} from '../rooms/trackers';
import {clearOnReconnect} from '../sliceHandlers';
import * as actions from './actions';
import type {VCards} from './types';

const mergeCards = makeMergeEntities('vCards');

export const vCards = makeReducer<VCards>(makeEmptyObject, {
  [joinTracker.actionTypes.SUCCESS]: mergeCards,
  [metaTracker.actionTypes.SUCCESS]: mergeCards,
  [actions.fetchVCardsSuccess.type]: mergeCards,
  [actions.receiveAvailabilityAction.type]: mergeCards,
  [joinedAction.type]: mergeCards,
});

/**
 * Removes a user from `vCardsRequests` after the vCard was loaded. If the vCard has no nickname,
 * the user stays there until the next reconnect. Otherwise the vCard would be requested again and
 * again.
 */
const removeLoadedRequests = (
  state: Records<true>,
  {payload}: ReturnType<typeof actions.fetchVCardsSuccess>,
) =>
  omitRecords(
    state,
    payload.result.filter(id => getOwn(payload.entities.vCards, id)?.n),
  );

/** Users whose vCards must not be requested now, because a request is pending or has failed. */
export const vCardsRequests = makeReducer<Records<true>>(makeEmptyObject, {
  [actions.fetchVCardsRequest.type]: payloadCreatesFlags,
  [actions.fetchVCardsSuccess.type]: removeLoadedRequests,
  [actions.releaseVCards.type]: resultDeletesFlags,
  ...clearOnReconnect,
});

/** The users who are online, by user id. */
export const chatPresences = createReducer<Records<true>>(
  {},
  {
    [actions.presencesAction.type]: (state, isOnlineByUser: Records<boolean>) => {
      for (const [userId, isOnline] of Object.entries(isOnlineByUser)) {
        if (isOnline) setOwn(state, userId, true);
        else delete state[userId];
      }
    },
    [RECONNECTED]: makeEmptyObject,
  },
);
