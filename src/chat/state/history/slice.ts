import {getOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import type {Records} from '#/core/store/recordStoreHelpers';
import {RECONNECTED} from '../connectionState';
import {errorAction, refusedQuery} from '../errors';
import type {OfChannel} from '../ids';
import type {Message} from '../messages/types';
import {removeMeta} from '../rooms/actions';
import * as actions from './actions';

export interface HistoryRequests {
  /** The channel of each pending query, by query id. The other maps are by channel id. */
  queries: Records<string>;
  isComplete: Records<boolean>;
  isRequesting: Records<true>;
  hasRequested: Records<true>;
  /** The last query was refused or left unanswered. */
  hasFailed: Records<true>;
  /** The oldest message that a page has brought: the next page ends there. */
  pagedBackTo: Records<Pick<Message, 'id' | 'timestamp'>>;
}

const initialState: HistoryRequests = {
  queries: {},
  isComplete: {},
  isRequesting: {},
  hasRequested: {},
  hasFailed: {},
  pagedBackTo: {},
};

function fail(state: HistoryRequests, queryId: string | undefined): void {
  const channelId = getOwn(state.queries, queryId);
  if (!queryId || !channelId) return;
  delete state.queries[queryId];
  delete state.isRequesting[channelId];
  state.hasFailed[channelId] = true;
}

/** A page that is still on its way is forgotten too: it would tell where paging has got to. */
function forget({queries, ...byChannel}: HistoryRequests, {channelId}: OfChannel): void {
  for (const marks of Object.values(byChannel)) delete marks[channelId];
  for (const [queryId, asked] of Object.entries(queries)) {
    if (asked === channelId) delete queries[queryId];
  }
}

export const historyRequests = createReducer(initialState, {
  [actions.moreMessagesRequestAction.type]: (state, {channelId, queryId}: actions.HistoryQuery) => {
    state.queries[queryId] = channelId;
    state.isRequesting[channelId] = true;
    delete state.hasFailed[channelId];
  },
  [actions.receiveHistoryMessagesAction.type]: (state, page: actions.HistoryPage) => {
    state.isComplete[page.channelId] = page.isComplete;
    state.hasRequested[page.channelId] = true;
    const [oldest] = Object.values(page.messages);
    if (oldest) state.pagedBackTo[page.channelId] = {id: oldest.id, timestamp: oldest.timestamp};
    delete state.queries[page.queryId];
    delete state.isRequesting[page.channelId];
  },
  [actions.moreMessagesFailureAction.type]: (state, {queryId}) => fail(state, queryId),
  [errorAction.type]: (state, error) => fail(state, refusedQuery(error)),
  [actions.forgetHistory.type]: forget,
  [removeMeta.type]: forget,
  [RECONNECTED]: () => initialState,
});
