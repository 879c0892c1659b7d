import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import type {WithChannelId} from '../ids';
import {isEarlierArchiveId} from '../messages/archiveIds';
import {selectChannelMessageIds} from '../messages/selectors';

export const PAGE_SIZE = 20;

const flag =
  (name: 'isRequesting' | 'isComplete' | 'hasRequested') =>
  (state: RootState, {channelId}: WithChannelId): boolean =>
    getOwn(state.historyRequests[name], channelId) === true;

export const selectIsLoadingHistory = flag('isRequesting');
export const selectIsHistoryComplete = flag('isComplete');
/** A page has arrived. Until then the channel may hold live messages, and lack others among them. */
export const selectHasRequestedHistory = flag('hasRequested');

export const selectHistoryFailures = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.failures, channelId) ?? 0;

export const selectPageLimit = (state: RootState, {channelId}: WithChannelId): number =>
  getOwn(state.historyRequests.limits, channelId) ?? Infinity;

export const selectPagedBackTo = (state: RootState, {channelId}: WithChannelId) =>
  getOwn(state.historyRequests.pagedBackTo, channelId);

/**
 * A message that was sent again may be older than every page: it shows once they have reached it.
 * Before the first page no more show than that will hold: a list must not lose rows while it
 * measures them.
 */
export function selectGaplessMessageIds(
  state: RootState,
  channel: WithChannelId,
): readonly string[] {
  const ids = selectChannelMessageIds(state, channel) ?? [];
  const reached = selectPagedBackTo(state, channel)?.id;
  if (!selectHasRequestedHistory(state, channel)) return ids.slice(-PAGE_SIZE);
  return isEarlierArchiveId(ids[0] ?? '', reached)
    ? ids.filter(id => !isEarlierArchiveId(id, reached))
    : ids;
}

export const selectQueryChannelId = (state: RootState, {queryId}: {queryId?: string}) =>
  getOwn(state.historyRequests.queries, queryId);
