import {getOwn, isSafeKey, shallowMerge} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {FETCH_MATCH_HISTORY_USER_STATS_SUCCESS} from '../legacyRequests';
import type {PerMatchStats, StatsPageArgs} from '../types';

export interface StatsHistory {
  /** Whether there are more pages after `page`. */
  hasMore: boolean;
  /** The number of the page that was loaded last. */
  page: number;
  /** The stats by match id. */
  history: Record<string, PerMatchStats>;
}

/** The stats by user id, then by game id. */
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
