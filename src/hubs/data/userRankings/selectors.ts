/*
 * Finds the stored ranking for a given leaderboard.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';

export const selectUserLeaderboardsRankings = (state: RootState) =>
  state.userLeaderboardRankings.entities;

/**
 * Each call creates a selector with its own cache. The rankings are searched because their keys
 * are ranking ids, not leaderboard ids.
 */
export const makeSelectUserLeaderboardRanking = () =>
  createSelector(
    [
      selectUserLeaderboardsRankings,
      (_: RootState, props: {leaderboardId: string}) => props.leaderboardId,
    ],
    (rankings, id) => Object.values(rankings).find(({leaderboard_id}) => leaderboard_id === id),
  );
