import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {parseStat} from '../formatStat';
import type {OfGame, PerMatchStats} from '../types';

/** The service sends times as numbers or as texts. */
const newestFirst = (a: PerMatchStats, b: PerMatchStats): number =>
  Number(a.created_at < b.created_at) - Number(a.created_at > b.created_at);

type OfUser = OfGame & {id?: string};
type OfUsers = OfGame & {ids: readonly string[]};

const selectRecord = (state: RootState, {id, gameId}: OfUser) =>
  getOwn(getOwn(state.matchHistoryUserStats, id), gameId);

export const selectHasMore = (state: RootState, args: OfUser) => selectRecord(state, args)?.hasMore;
export const selectPage = (state: RootState, args: OfUser) => selectRecord(state, args)?.page;
export const selectMatchHistory = (state: RootState, args: OfUser) =>
  selectRecord(state, args)?.history;

/** Each user's stats by match, the newest first. Users of whom nothing is held are left out. */
export const makeSelectMatchHistories = () =>
  createStableSelector(
    [
      (state: RootState) => state.matchHistoryUserStats,
      (_: RootState, {ids}: OfUsers) => ids,
      (_: RootState, {gameId}: OfUsers) => gameId,
    ],
    (held, ids, gameId) =>
      ids.flatMap(id => {
        const history = getOwn(getOwn(held, id), gameId)?.history;
        if (!history) return [];
        const sorted = Object.values(history).sort(newestFirst);
        return [new Map(sorted.map(match => [match._id.matchId, match]))];
      }),
  );

export const getPerformanceOption = (_: RootState, args: OfUsers & {performanceOption: string}) =>
  args.performanceOption;

/** One stat match by match, the oldest first, for each of those users. */
export const makeSelectMatchesGraphs = () =>
  createStableSelector([makeSelectMatchHistories(), getPerformanceOption], (histories, statId) =>
    histories.map(matches =>
      [...matches.values()].map(match => parseStat(match[statId])).reverse(),
    ),
  );
