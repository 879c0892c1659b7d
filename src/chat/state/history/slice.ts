import {getOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import type {Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from '../connectionState';
import {errorAction, getRefusedQueryId} from '../errors';
import type {WithChannelId} from '../ids';
import {removeMeta} from '../rooms/actions';
import * as actions from './actions';
import {subtractMicrosecond} from './subtractMicrosecond';

export interface HistoryRequests {
  /** The channel of each pending query, by query id. The other maps are by channel id. */
  queries: Records<string>;
  isComplete: Records<boolean>;
  isRequesting: Records<true>;
  hasRequested: Records<true>;
  /** How many queries were refused or left unanswered since the last page. */
  failures: Records<number>;
  /** How many messages the last query asked for. */
  requestedCounts: Records<number>;
  /** How many a page may hold, since a larger one was too long to be read. */
  pageLimits: Records<number>;
  /** The oldest message that a page has brought: the next page ends there. */
  oldestPagedMessages: Records<actions.HistoryPosition>;
}

const initialState: HistoryRequests = {
  queries: {},
  isComplete: {},
  isRequesting: {},
  hasRequested: {},
  failures: {},
  requestedCounts: {},
  pageLimits: {},
  oldestPagedMessages: {},
};

/** Gives the channel of a query that is over. */
function removeQuery(state: HistoryRequests, queryId: string | undefined): string | undefined {
  const channelId = getOwn(state.queries, queryId);
  if (!queryId || !channelId) return undefined;
  delete state.queries[queryId];
  delete state.isRequesting[channelId];
  return channelId;
}

function recordFailure(state: HistoryRequests, queryId: string | undefined): void {
  const channelId = removeQuery(state, queryId);
  if (channelId) state.failures[channelId] = (state.failures[channelId] ?? 0) + 1;
}

/** The next page is smaller. A message that is too long by itself is stepped over. */
function shrinkNextPage(
  state: HistoryRequests,
  queryId: string,
  oldest?: actions.HistoryPosition,
): void {
  const channelId = removeQuery(state, queryId);
  if (!channelId) return;
  const requestedCount = state.requestedCounts[channelId] ?? 1;
  if (requestedCount > 1) {
    state.pageLimits[channelId] = Math.ceil(requestedCount / 5);
  } else if (oldest) {
    state.oldestPagedMessages[channelId] = {
      ...oldest,
      timestamp: subtractMicrosecond(oldest.timestamp),
    };
    delete state.pageLimits[channelId];
  } else {
    state.failures[channelId] = (state.failures[channelId] ?? 0) + 1;
  }
}

/** A page that is still on its way is forgotten too: it would tell where paging has got to. */
function clearChannel(
  {queries, ...recordsByChannel}: HistoryRequests,
  {channelId}: WithChannelId,
): void {
  for (const records of Object.values(recordsByChannel)) delete records[channelId];
  for (const [queryId, queriedChannelId] of Object.entries(queries)) {
    if (queriedChannelId === channelId) delete queries[queryId];
  }
}

export const historyRequests = createReducer(initialState, {
  [actions.moreMessagesRequestAction.type]: (state, {channelId, queryId, howMany}) => {
    state.queries[queryId] = channelId;
    state.isRequesting[channelId] = true;
    state.requestedCounts[channelId] = howMany;
  },
  [actions.receiveHistoryMessagesAction.type]: (state, page: actions.HistoryPage) => {
    const {channelId, oldest, queryId} = page;
    // One that brings nothing older was the last, whether it says so or not.
    const hasMore = oldest && oldest.id !== state.oldestPagedMessages[channelId]?.id;
    state.isComplete[channelId] = page.isComplete || !hasMore;
    state.hasRequested[channelId] = true;
    if (oldest) state.oldestPagedMessages[channelId] = oldest;
    // What was too long may lie behind.
    if (state.pageLimits[channelId]) state.pageLimits[channelId] *= 2;
    delete state.failures[channelId];
    delete state.queries[queryId];
    delete state.isRequesting[channelId];
  },
  [actions.pageTooLong.type]: (state, {queryId, oldest}) => shrinkNextPage(state, queryId, oldest),
  [actions.moreMessagesFailureAction.type]: (state, {queryId}) => recordFailure(state, queryId),
  [errorAction.type]: (state, error) => recordFailure(state, getRefusedQueryId(error)),
  [actions.clearHistory.type]: clearChannel,
  [removeMeta.type]: clearChannel,
  [RECONNECTED]: () => initialState,
});
