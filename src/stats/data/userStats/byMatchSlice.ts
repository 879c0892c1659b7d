import {getOwn, isSafeKey, shallowMerge} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {FETCH_MATCH_HISTORY_USER_STATS_SUCCESS} from '../legacyRequests';
import type {PerMatchStats, StatsPageArgs} from '../types';

export interface StatsHistory {
  /** Both tell of the page that arrived last. */
  hasMore: boolean;
  page: number;
  /** By match. */
  history: Record<string, PerMatchStats>;
}

/** By user, then by game. */
type State = Record<string, Record<string, StatsHistory>>;

export const initialState: State = {};

export const matchHistoryUserStats = createReducer(initialState, {
  [FETCH_MATCH_HISTORY_USER_STATS_SUCCESS](
    state,
    records: PerMatchStats[],
    meta: {parameters: [string, StatsPageArgs]},
  ) {
    const [userId, {gameId, page, size}] = meta.parameters;
    if (![userId, gameId].every(id => id && isSafeKey(id))) return;
    const history = getOwn(state[userId], gameId)?.history ?? {};
    shallowMerge(history, Object.fromEntries(records.map(record => [record._id.matchId, record])));
    state[userId] = {...state[userId], [gameId]: {hasMore: records.length === size, page, history}};
  },
});
