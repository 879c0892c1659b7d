import type {RootState} from '#/app/rootReducer';
import logger from '#/core/log/logger';
import {NO_RETRIES} from '#/core/rest/client';
import {isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {ensureNotInFuture} from '#/core/time/comparisons';
import {getMissingUserSummaries} from '#/users/data/summaries/getMissingUserSummaries';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {dispatchAndEmit} from '../hostEvents';
import type {ChatThunk} from '../services';
import {dispatchDebounced, retryUntilLoaded} from '../timers';
import * as actions from './actions';
import * as api from './api';
import {selectFetchingVCard, selectHasVCard, selectVCard} from './selectors';
import type {VCards} from './types';

/**
 * If vCards couldn't be loaded, they can be requested again after a delay between these limits.
 * List rows request missing vCards as soon as possible, so without a delay, they would send
 * requests continuously.
 */
const MIN_RETRY_DELAY_MS = 5000;
const MAX_RETRY_DELAY_MS = 60_000;

/** The time of the first failure after the last success. The longer ago, the longer the delay. */
let failingSince: number | undefined;

function getRetryDelay(): number {
  // Start again with the shortest delay if the device's clock was set back.
  failingSince = ensureNotInFuture(failingSince ?? clientTimeNow());
  const failureDuration = clientTimeNow() - failingSince;
  return Math.min(Math.max(failureDuration, MIN_RETRY_DELAY_MS), MAX_RETRY_DELAY_MS);
}

const isUser = (id: string) => getJidNodeChannelType(id) === 'USER';

async function fetchCards(userIds: string[]): Promise<VCards> {
  const [singleUserId] = userIds;
  // After a failure, disable the REST client's automatic retries, because they would ignore the
  // delay from `getRetryDelay`.
  const callOptions = failingSince === undefined ? undefined : NO_RETRIES;
  if (singleUserId && userIds.length === 1)
    return {[singleUserId]: (await api.getVCard(singleUserId, callOptions)).data};
  return (await api.getVCards(userIds, callOptions)).data;
}

/** Loads user summaries with retries, because the chat's views don't request them. */
export const getSummaries = (userIds: readonly string[]) =>
  retryUntilLoaded(`summaries ${userIds}`, getMissingUserSummaries(userIds));

/** Creates an action with the fetched vCards and those that were already stored. */
function createSuccessAction(state: RootState, userIds: readonly string[], fetched: VCards) {
  const storedVCards: VCards = {};
  for (const userId of userIds) {
    const vCard = selectVCard(state, {userId});
    if (vCard?.n) storedVCards[userId] = vCard;
  }
  const vCards = {...storedVCards, ...fetched};
  return actions.fetchVCardsSuccess({entities: {vCards}, result: Object.keys(vCards)});
}

/**
 * After vCards failed to load, gets the nicknames from the user summaries instead. Allows another
 * request for the vCards after a delay.
 */
const recoverFromFailure =
  (missingIds: string[], error: unknown): ChatThunk =>
  dispatch => {
    // Status 404 means that the user has no vCard, so don't request it again.
    if (missingIds.length === 1 && isNotFound(error)) {
      void dispatch(getSummaries(missingIds));
      return;
    }
    // Don't retry this request. If the next request for the vCards fails too, the summaries are
    // requested again.
    void dispatch(getMissingUserSummaries(missingIds));
    const releaseAction = actions.releaseVCards({result: missingIds});
    dispatch(dispatchDebounced(`vCards ${missingIds}`, getRetryDelay(), releaseAction));
  };

/** Loads the vCards of these users, except those that are already in the store. */
export const getVCards =
  (ids: readonly string[]): ChatThunk<Promise<void>> =>
  async (dispatch, getState, {hostApi}) => {
    if (!ids?.length) {
      throw new Error('vCardsRequests.inner userIds are required when requesting vCards');
    }
    const userIds = [...new Set(ids.filter(isUser))];
    if (userIds.length === 0) return;
    const invalidIds = ids.filter(id => !isUser(id));
    if (invalidIds.length > 0) {
      logger.warn(
        `Invalid user ids have been passed. Make sure that the ids are actual user ids. vCards request won't be made for the following id(s): [${invalidIds.join(', ')}]`,
      );
    }

    const missingIds = userIds.filter(userId => !selectHasVCard(getState(), {userId}));
    if (missingIds.length === 0) {
      const {payload} = createSuccessAction(getState(), userIds, {});
      hostApi.emit({type: 'FETCH_V_CARDS_SUCCESS', payload});
      return;
    }

    const session = getSessionNumber();
    dispatch(actions.fetchVCardsRequest(missingIds));
    try {
      const fetched = await fetchCards(missingIds);
      failingSince = undefined;
      if (session !== getSessionNumber()) return;
      // Use the current state, because a stored vCard might have changed during the request.
      const successAction = createSuccessAction(getState(), userIds, fetched);
      dispatch(dispatchAndEmit(successAction, 'FETCH_V_CARDS_SUCCESS'));
      const namelessIds = missingIds.filter(userId => !selectHasVCard(getState(), {userId}));
      if (namelessIds.length > 0) void dispatch(getSummaries(namelessIds));
    } catch (error) {
      if (session !== getSessionNumber()) return;
      dispatch(actions.fetchVCardsFailure({result: userIds, error}));
      dispatch(recoverFromFailure(missingIds, error));
    }
  };

/** Loads the vCards that are neither stored nor already being requested. */
export const getMissingVCards =
  (ids: readonly string[]): ChatThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const missingIds = ids.filter(
      userId => userId && !selectHasVCard(state, {userId}) && !selectFetchingVCard(state, {userId}),
    );
    if (missingIds.length > 0) await dispatch(getVCards(missingIds));
  };

export const receiveAvailability = (availability: actions.Availability) =>
  dispatchAndEmit(actions.receiveAvailabilityAction(availability), 'RECEIVE_AVAILABILITY');

export const presences = (isOnlineByUser: Record<string, boolean>) =>
  dispatchAndEmit(actions.presencesAction(isOnlineByUser), 'CHAT_PRESENCES');
