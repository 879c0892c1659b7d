import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {parseStat} from '../formatStat';
import type {PerMatchStats, WithGameId} from '../types';

/** Compares without subtracting, because `created_at` can be a number or a string. */
const compareByNewest = (a: PerMatchStats, b: PerMatchStats): number =>
  Number(a.created_at < b.created_at) - Number(a.created_at > b.created_at);

type UserGameArgs = WithGameId & {id?: string};
type UsersGameArgs = WithGameId & {ids: readonly string[]};

const selectStatsHistory = (state: RootState, {id, gameId}: UserGameArgs) =>
  getOwn(getOwn(state.matchHistoryUserStats, id), gameId);

export const selectHasMore = (state: RootState, args: UserGameArgs) =>
  selectStatsHistory(state, args)?.hasMore;
export const selectPage = (state: RootState, args: UserGameArgs) =>
  selectStatsHistory(state, args)?.page;
export const selectMatchHistory = (state: RootState, args: UserGameArgs) =>
  selectStatsHistory(state, args)?.history;

/**
 * Creates a selector that returns one `Map` for each user. Each `Map` contains a user's stats by
 * match id, newest match first. Users whose stats aren't loaded are left out.
 */
export const makeSelectMatchHistories = () =>
  createStableSelector(
    [
      (state: RootState) => state.matchHistoryUserStats,
      (_: RootState, {ids}: UsersGameArgs) => ids,
      (_: RootState, {gameId}: UsersGameArgs) => gameId,
    ],
    (historiesByUser, ids, gameId) =>
      ids.flatMap(id => {
        const history = getOwn(getOwn(historiesByUser, id), gameId)?.history;
        if (!history) return [];
        const sorted = Object.values(history).sort(compareByNewest);
        return [new Map(sorted.map(match => [match._id.matchId, match]))];
      }),
  );

/** An input selector that returns the id of the stat to show, here called `performanceOption`. */
export const getPerformanceOption = (
  _: RootState,
  args: UsersGameArgs & {performanceOption: string},
) => args.performanceOption;

/** Creates a selector for the values of one stat in each user's matches, oldest match first. */
export const makeSelectMatchesGraphs = () =>
  createStableSelector([makeSelectMatchHistories(), getPerformanceOption], (histories, statId) =>
    histories.map(matches =>
      [...matches.values()].map(match => parseStat(match[statId])).reverse(),
    ),
  );
