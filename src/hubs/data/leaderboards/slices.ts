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

// Skip leaderboards whose `rankings` are undefined. Null is valid, because the service can send
// null for an empty leaderboard.
const storeLeaderboards = storeList<RankingsPage, unknown>(({leaderboard, rankings}) =>
  rankings === undefined ? undefined : leaderboard?.id,
);

/**
 * Pages of rankings. Their keys depend on the source: Most requests use a key made from their
 * arguments, `getLeaderboardsAndRankingsByEntity` uses the leaderboard's id, and events use the
 * tournament's id.
 */
export const leaderboardRankings = createDomain(
  'leaderboardRankings',
  createEntitiesState<RankingsPage>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(requests.getLeaderboardRankings, {success: storePage})
  .addRequest(requests.getGroupRankingsForChampionship, {success: storePage})
  .addRequest(requests.getMatchRankingsForChampionship, {success: storePage})
  .addRequest(requests.getLeaderboardsAndRankingsByEntity, {
    // If the response is empty, keep the list that was loaded before.
    success(state, action) {
      if (action.payload?.length) storeLeaderboards(state, action);
    },
  })
  .addSocket(leaderboardRankingsCreated.dataActionType, storeUpdatedPage)
  .addSocket(leaderboardRankingsUpdated.dataActionType, storeUpdatedPage);

/** The standings of free-for-all tournaments, with one entry for each match. */
export const leaderboardStanding = createDomain(
  'leaderboardStanding',
  createEntitiesState<RankingsPage>(),
).addRequest(requests.getLeaderboardStandings, {
  success: storeList(({leaderboard}) => leaderboard?.id),
});
