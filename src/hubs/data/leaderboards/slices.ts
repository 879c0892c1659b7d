import type {Draft} from '@reduxjs/toolkit';
import {storeList, storeOne, storePage} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {leaderboardRankingsCreated, leaderboardRankingsUpdated} from './events';
import * as requests from './requests';
import type {EntityLeaderboards, RankingsPage} from './types';

export const entityLeaderboards = createDomain(
  'entityLeaderboards',
  createEntitiesState<EntityLeaderboards>(),
).addRequest(requests.getEntityLeaderboards, {
  success: storeOne((_, {entityType, entityId}) => `${entityType}/${entityId}`),
});

function storeUpdatedPage(
  state: Draft<EntitiesState>,
  {payload, meta}: {payload: {entity?: RankingsPage} | null; meta: {entityId: string}},
): void {
  if (payload?.entity) storeEntity(state, meta.entityId, payload.entity);
}

// A table that is still empty may come as null.
const storeLeaderboards = storeList<RankingsPage, unknown>(({leaderboard, rankings}) =>
  rankings === undefined ? undefined : leaderboard?.id,
);

/** A page stands under its request's arguments, its leaderboard's id or, if pushed, its tournament's. */
export const leaderboardRankings = createDomain(
  'leaderboardRankings',
  createEntitiesState<RankingsPage>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(requests.getLeaderboardRankings, {success: storePage})
  .addRequest(requests.getGroupRankingsForChampionship, {success: storePage})
  .addRequest(requests.getMatchRankingsForChampionship, {success: storePage})
  .addRequest(requests.getLeaderboardsAndRankingsByEntity, {
    // An empty answer leaves the list that was read before.
    success(state, action) {
      if (action.payload?.length) storeLeaderboards(state, action);
    },
  })
  .addSocket(leaderboardRankingsCreated.dataActionType, storeUpdatedPage)
  .addSocket(leaderboardRankingsUpdated.dataActionType, storeUpdatedPage);

/** The standings of free-for-all tournaments: one for each match of a group and round. */
export const leaderboardStanding = createDomain(
  'leaderboardStanding',
  createEntitiesState<RankingsPage>(),
).addRequest(requests.getLeaderboardStandings, {
  success: storeList(({leaderboard}) => leaderboard?.id),
});
