import logger from '#/core/log/logger';
import {NO_RETRIES} from '#/core/rest/client';
import {isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {ensureNotInFuture} from '#/core/time/comparisons';
import {getMissingUserSummaries} from '#/users/data/summaries/missing';
import {getJidNodeChannelType} from '../addressing/channelIds';
import {dispatchAndEmit} from '../hostEvents';
import type {ChatThunk} from '../services';
import {askUntilCome, dispatchDebounced} from '../timers';
import * as actions from './actions';
import * as api from './api';
import {selectFetchingVCard, selectHasVCard, selectVCard} from './selectors';
import type {VCards} from './types';

/** Rows ask again as soon as they may: without a pause a failure would repeat at full speed. */
const PAUSE_AFTER_FAILURE = 5000;
const LONGEST_PAUSE = 60_000;

/** The first failure since the last success: the longer it lasts, the longer the next pause. */
let failingSince: number | undefined;

function pauseAfterFailure(): number {
  // Where the clock was set back meanwhile, it begins anew.
  failingSince = ensureNotInFuture(failingSince ?? clientTimeNow());
  const lasted = clientTimeNow() - failingSince;
  return Math.min(Math.max(lasted, PAUSE_AFTER_FAILURE), LONGEST_PAUSE);
}

const isUser = (id: string) => getJidNodeChannelType(id) === 'USER';

async function fetchCards(userIds: string[]): Promise<VCards> {
  const [only] = userIds;
  // A service that fails for long is asked once in each pause, not as often as the client tries.
  const patience = failingSince === undefined ? undefined : NO_RETRIES;
  if (only && userIds.length === 1) return {[only]: (await api.getVCard(only, patience)).data};
  return (await api.getVCards(userIds, patience)).data;
}

/** No view asks for the summaries of those whom it shows in a chat. */
export const getSummaries = (userIds: readonly string[]) =>
  askUntilCome(`summaries ${userIds}`, getMissingUserSummaries(userIds));

/** Loads those of these users' cards that the store lacks. */
export const getVCards =
  (ids: readonly string[]): ChatThunk<Promise<void>> =>
  async (dispatch, getState, {hostApi}) => {
    if (!ids?.length) {
      throw new Error('vCardsRequests.inner userIds are required when requesting vCards');
    }
    const userIds = [...new Set(ids.filter(isUser))];
    if (userIds.length === 0) return;
    const others = ids.filter(id => !isUser(id));
    if (others.length > 0) {
      logger.warn(
        `Invalid user ids have been passed. Make sure that the ids are actual user ids. vCards request won't be made for the following id(s): [${others.join(', ')}]`,
      );
    }

    const missing = userIds.filter(userId => !selectHasVCard(getState(), {userId}));
    /** The held cards are read when the answer is there: an availability may change meanwhile. */
    const success = (fetched: VCards) => {
      const vCards: VCards = {};
      for (const userId of userIds) {
        const held = selectVCard(getState(), {userId});
        if (held?.n) vCards[userId] = held;
      }
      const all = {...vCards, ...fetched};
      return actions.fetchVCardsSuccess({entities: {vCards: all}, result: Object.keys(all)});
    };
    if (missing.length === 0) {
      hostApi.emit({type: 'FETCH_V_CARDS_SUCCESS', payload: success({}).payload});
      return;
    }

    const session = getSessionNumber();
    dispatch(actions.fetchVCardsRequest(missing));
    try {
      const fetched = await fetchCards(missing);
      failingSince = undefined;
      if (session !== getSessionNumber()) return;
      dispatch(dispatchAndEmit(success(fetched), 'FETCH_V_CARDS_SUCCESS'));
      const nameless = missing.filter(userId => !selectHasVCard(getState(), {userId}));
      if (nameless.length > 0) void dispatch(getSummaries(nameless));
    } catch (error) {
      if (session !== getSessionNumber()) return;
      dispatch(actions.fetchVCardsFailure({result: userIds, error}));
      // Another service knows their names too. Who has no card won't have one in a minute either.
      if (missing.length === 1 && isNotFound(error)) return void dispatch(getSummaries(missing));
      // These cards are soon asked for again, and the names with them.
      void dispatch(getMissingUserSummaries(missing));
      const release = actions.releaseVCards({result: missing});
      dispatch(dispatchDebounced(`vCards ${missing}`, pauseAfterFailure(), release));
    }
  };

/** For rows and workers: asks for the cards that are neither held nor under way, if there are any. */
export const getMissingVCards =
  (ids: readonly string[]): ChatThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const missing = ids.filter(
      userId => userId && !selectHasVCard(state, {userId}) && !selectFetchingVCard(state, {userId}),
    );
    if (missing.length > 0) await dispatch(getVCards(missing));
  };

export const receiveAvailability = (availability: actions.Availability) =>
  dispatchAndEmit(actions.receiveAvailabilityAction(availability), 'RECEIVE_AVAILABILITY');

export const presences = (isOnlineByUser: Record<string, boolean>) =>
  dispatchAndEmit(actions.presencesAction(isOnlineByUser), 'CHAT_PRESENCES');
