/*
 * Reads the `leaderboardStanding` entities, either singly or grouped by match. The grouping
 * selector comes from a factory, so each caller gets its own memoized result and callers with
 * different tournaments don't evict each other's.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import type {RankingsPage} from './types';

export const selectLeaderboardStandings = (state: RootState) => state.leaderboardStanding.entities;
export const selectLeaderboardStanding = makeEntitySelector('leaderboardStanding', 'entityId');
export const selectLeaderboardStandingRankings =
  makeRecordPropSelector(selectLeaderboardStanding)('rankings');

/**
 * Creates a selector for the standings of a tournament's matches. The result is indexed by group,
 * then by round.
 */
export const makeSelectLeaderboardsByGroupAndRound = () =>
  createSelector(
    [
      selectLeaderboardStandings,
      (_: RootState, props: {championshipId: string}) => props.championshipId,
    ],
    (standings, championshipId) => {
      const groups: Record<number, Record<number, RankingsPage[]>> = {};
      for (const standing of Object.values(standings)) {
        const leaderboard = standing?.leaderboard;
        // Entries without a leaderboard are skipped here too, because undefined doesn't equal the
        // tournament's id.
        if (leaderboard?.entity_id !== championshipId) continue;
        // A null `round` becomes 0, so a leaderboard that covers all rounds of group 2 ends up in
        // `groups[2][0]`.
        const [group, round] = [Number(leaderboard.group), Number(leaderboard.round)];
        groups[group] ??= {};
        groups[group][round] ??= [];
        groups[group][round].push(standing);
      }
      return groups;
    },
  );
