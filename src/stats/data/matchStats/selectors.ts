import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';

interface ByMatch {
  matchId: string;
}

export const selectMatchStats = (state: RootState, {matchId}: ByMatch) =>
  getOwn(state.matchStats.entities, matchId);

export const selectGame = (state: RootState, args: ByMatch) =>
  selectMatchStats(state, args)?.[0]?.game;

export const selectMatchInSeriesStats = (state: RootState, args: ByMatch & {bestOfIndex: number}) =>
  selectMatchStats(state, args)?.[args.bestOfIndex];

export const selectMatchInSeriesStatsInSet = (
  state: RootState,
  args: ByMatch & {round: string; set: string},
) =>
  selectMatchStats(state, args)?.find(
    ({matchRound, setNumber}) => matchRound === args.round && setNumber === args.set,
  );
