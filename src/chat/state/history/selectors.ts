import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import type {WithChannelId} from '../ids';
import {isEarlierArchiveId} from '../messages/archiveIds';
import {selectChannelMessageIds} from '../messages/selectors';

export const HISTORY_PAGE_SIZE = 20;

const createFlagSelector =
  (name: 'isRequesting' | 'isComplete' | 'hasRequested') =>
  (state: RootState, {channelId}: WithChannelId): boolean =>
    getOwn(state.historyRequests[name], channelId) === true;

export const selectIsLoadingHistory = createFlagSelector('isRequesting');
export const selectIsHistoryComplete = createFlagSelector('isComplete');
/** A page has arrived. Until then the channel may hold live messages, and lack others among them. */
export const selectHasRequestedHistory = createFlagSelector('hasRequested');

export const selectHistoryFailures = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.failures, channelId) ?? 0;

export const selectPageLimit = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.pageLimits, channelId) ?? Infinity;

export const selectOldestPagedMessage = (state: RootState, {channelId}: WithChannelId) =>
  getOwn(state.historyRequests.oldestPagedMessages, channelId);

/**
 * A message that was sent again may be older than every page: it shows once they have reached it.
 * Before the first page no more show than that will hold: a list must not lose rows while it
 * measures them.
 */
export function selectContiguousMessageIds(
  state: RootState,
  channel: WithChannelId,
): readonly string[] {
  const ids = selectChannelMessageIds(state, channel) ?? [];
  const oldestPagedId = selectOldestPagedMessage(state, channel)?.id;
  if (!selectHasRequestedHistory(state, channel)) return ids.slice(-HISTORY_PAGE_SIZE);
  return isEarlierArchiveId(ids[0] ?? '', oldestPagedId)
    ? ids.filter(id => !isEarlierArchiveId(id, oldestPagedId))
    : ids;
}

export const selectQueryChannelId = (state: RootState, {queryId}: {queryId?: string}) =>
  getOwn(state.historyRequests.queries, queryId);
