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
  /** Maps each pending query's id to its channel id. All other fields are keyed by channel id. */
  queries: Records<string>;
  isComplete: Records<boolean>;
  isRequesting: Records<true>;
  hasRequested: Records<true>;
  /** The number of queries that failed or timed out since the last page arrived. */
  failures: Records<number>;
  /** The number of messages that the last query requested. */
  requestedCounts: Records<number>;
  /**
   * The maximum number of messages per page. Only set after a page has exceeded the length limit.
   */
  pageLimits: Records<number>;
  /** The oldest message of all loaded pages. The next page ends at this message. */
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

/** Removes a query that has finished, and returns the id of its channel. */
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

/**
 * Handles a page that exceeded the length limit. The next request asks for fewer messages. If only
 * one message was requested, the next request skips this message.
 */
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
    // Continue just before the message that was too long, so that the next page skips it.
    state.oldestPagedMessages[channelId] = {
      ...oldest,
      timestamp: subtractMicrosecond(oldest.timestamp),
    };
    delete state.pageLimits[channelId];
  } else {
    state.failures[channelId] = (state.failures[channelId] ?? 0) + 1;
  }
}

/**
 * Resets a channel's history. The channel's pending queries are removed as well, so that their
 * pages are ignored. Otherwise a late page would restore the old paging position.
 */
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
    // If the page contains nothing older than the previous pages, the history is complete, even if
    // the server didn't mark this page as the last one.
    const hasOlderMessages = oldest && oldest.id !== state.oldestPagedMessages[channelId]?.id;
    state.isComplete[channelId] = page.isComplete || !hasOlderMessages;
    state.hasRequested[channelId] = true;
    if (oldest) state.oldestPagedMessages[channelId] = oldest;
    // Allow larger pages again, because the next messages are probably shorter.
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
