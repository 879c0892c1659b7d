/*
 * Reads the stored rounds of a match, as a whole or one at a time. The result is undefined until
 * the match is loaded.
 */
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';

interface WithMatchId {
  matchId: string;
}

export const selectMatchStats = (state: RootState, {matchId}: WithMatchId) =>
  getOwn(state.matchStats.entities, matchId);

export const selectGame = (state: RootState, args: WithMatchId) =>
  selectMatchStats(state, args)?.[0]?.game;

/**
 * `bestOfIndex` is a position in the list and starts at 0, whereas `matchRound` starts at "1".
 */
export const selectMatchInSeriesStats = (
  state: RootState,
  args: WithMatchId & {bestOfIndex: number},
) => selectMatchStats(state, args)?.[args.bestOfIndex];

/**
 * Compares strings exactly, so a round without a `setNumber` is never found.
 */
export const selectMatchInSeriesStatsInSet = (
  state: RootState,
  args: WithMatchId & {round: string; set: string},
) =>
  selectMatchStats(state, args)?.find(
    ({matchRound, setNumber}) => matchRound === args.round && setNumber === args.set,
  );
