import {getOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import type {Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from '../connectionState';
import {errorAction, refusedQuery} from '../errors';
import type {WithChannelId} from '../ids';
import {removeMeta} from '../rooms/actions';
import * as actions from './actions';
import {justBefore} from './justBefore';

export interface HistoryRequests {
  /** The channel of each pending query, by query id. The other maps are by channel id. */
  queries: Records<string>;
  isComplete: Records<boolean>;
  isRequesting: Records<true>;
  hasRequested: Records<true>;
  /** How many queries were refused or left unanswered since the last page. */
  failures: Records<number>;
  /** How many messages the last query asked for. */
  asked: Records<number>;
  /** How many a page may hold, since a larger one was too long to be read. */
  limits: Records<number>;
  /** The oldest message that a page has brought: the next page ends there. */
  pagedBackTo: Records<actions.HistoryPosition>;
}

const initialState: HistoryRequests = {
  queries: {},
  isComplete: {},
  isRequesting: {},
  hasRequested: {},
  failures: {},
  asked: {},
  limits: {},
  pagedBackTo: {},
};

/** Gives the channel of a query that is over. */
function settle(state: HistoryRequests, queryId: string | undefined): string | undefined {
  const channelId = getOwn(state.queries, queryId);
  if (!queryId || !channelId) return undefined;
  delete state.queries[queryId];
  delete state.isRequesting[channelId];
  return channelId;
}

function fail(state: HistoryRequests, queryId: string | undefined): void {
  const channelId = settle(state, queryId);
  if (channelId) state.failures[channelId] = (state.failures[channelId] ?? 0) + 1;
}

/** The next page is smaller. A message that is too long by itself is stepped over. */
function shrink(state: HistoryRequests, queryId: string, oldest?: actions.HistoryPosition): void {
  const channelId = settle(state, queryId);
  if (!channelId) return;
  const asked = state.asked[channelId] ?? 1;
  if (asked > 1) {
    state.limits[channelId] = Math.ceil(asked / 5);
  } else if (oldest) {
    state.pagedBackTo[channelId] = {...oldest, timestamp: justBefore(oldest.timestamp)};
    delete state.limits[channelId];
  } else {
    state.failures[channelId] = (state.failures[channelId] ?? 0) + 1;
  }
}

/** A page that is still on its way is forgotten too: it would tell where paging has got to. */
function forget({queries, ...byChannel}: HistoryRequests, {channelId}: WithChannelId): void {
  for (const marks of Object.values(byChannel)) delete marks[channelId];
  for (const [queryId, asked] of Object.entries(queries)) {
    if (asked === channelId) delete queries[queryId];
  }
}

export const historyRequests = createReducer(initialState, {
  [actions.moreMessagesRequestAction.type]: (state, {channelId, queryId, howMany}) => {
    state.queries[queryId] = channelId;
    state.isRequesting[channelId] = true;
    state.asked[channelId] = howMany;
  },
  [actions.receiveHistoryMessagesAction.type]: (state, page: actions.HistoryPage) => {
    const {channelId, oldest, queryId} = page;
    // One that brings nothing older was the last, whether it says so or not.
    const hasMore = oldest && oldest.id !== state.pagedBackTo[channelId]?.id;
    state.isComplete[channelId] = page.isComplete || !hasMore;
    state.hasRequested[channelId] = true;
    if (oldest) state.pagedBackTo[channelId] = oldest;
    // What was too long may lie behind.
    if (state.limits[channelId]) state.limits[channelId] *= 2;
    delete state.failures[channelId];
    delete state.queries[queryId];
    delete state.isRequesting[channelId];
  },
  [actions.pageTooLong.type]: (state, {queryId, oldest}) => shrink(state, queryId, oldest),
  [actions.moreMessagesFailureAction.type]: (state, {queryId}) => fail(state, queryId),
  [errorAction.type]: (state, error) => fail(state, refusedQuery(error)),
  [actions.clearHistory.type]: forget,
  [removeMeta.type]: forget,
  [RECONNECTED]: () => initialState,
});
