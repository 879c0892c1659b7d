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
/**
 * Whether a page of the history was loaded. Before that, the store contains only messages that
 * arrived as events, and others might be missing between them.
 */
export const selectHasLoadedHistoryPage = createFlagSelector('hasRequested');

export const selectHistoryFailures = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.failures, channelId) ?? 0;

export const selectPageLimit = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.pageLimits, channelId) ?? Infinity;

export const selectOldestPagedMessage = (state: RootState, {channelId}: WithChannelId) =>
  getOwn(state.historyRequests.oldestPagedMessages, channelId);

/**
 * Returns the ids of the messages to show. A resent message can be older than all loaded pages.
 * Such a message is hidden until its page is loaded, because the messages in between are missing.
 * Before the first page arrives, at most `HISTORY_PAGE_SIZE` messages are shown. Otherwise the
 * oldest rows would disappear when the page arrives.
 */
export function selectContiguousMessageIds(
  state: RootState,
  channel: WithChannelId,
): readonly string[] {
  const ids = selectChannelMessageIds(state, channel) ?? [];
  const oldestPagedId = selectOldestPagedMessage(state, channel)?.id;
  if (!selectHasLoadedHistoryPage(state, channel)) return ids.slice(-HISTORY_PAGE_SIZE);
  return isEarlierArchiveId(ids[0] ?? '', oldestPagedId)
    ? ids.filter(id => !isEarlierArchiveId(id, oldestPagedId))
    : ids;
}

export const selectQueryChannelId = (state: RootState, {queryId}: {queryId?: string}) =>
  getOwn(state.historyRequests.queries, queryId);
