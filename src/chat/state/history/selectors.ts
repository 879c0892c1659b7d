import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import type {OfChannel} from '../ids';

const flag =
  (name: 'isRequesting' | 'isComplete' | 'hasRequested' | 'hasFailed') =>
  (state: RootState, {channelId}: OfChannel): boolean =>
    getOwn(state.historyRequests[name], channelId) === true;

export const selectIsLoadingHistory = flag('isRequesting');
export const selectIsHistoryComplete = flag('isComplete');
/** A page has arrived. Until then the channel may hold live messages, and lack others among them. */
export const selectHasRequestedHistory = flag('hasRequested');
export const selectHasHistoryFailed = flag('hasFailed');

export const selectPagedBackTo = (state: RootState, {channelId}: OfChannel) =>
  getOwn(state.historyRequests.pagedBackTo, channelId);

export const selectQueryChannelId = (state: RootState, {queryId}: {queryId?: string}) =>
  getOwn(state.historyRequests.queries, queryId);
