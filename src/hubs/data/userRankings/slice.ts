/*
 * Stores rankings by `id`, whether they arrive alone, as a list or inside a leaderboard page.
 */
import {mergeEntity, storeList, storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState, setResult} from '#/core/requests/createDomain';
import type {Ranking} from '../leaderboards/types';
import {
  getLeaderboardRankings,
  getUserLeaderboardRankings,
  getUserLeaderboardRankingV2,
  updateUserRank,
} from './requests';

const storeRanking = storeOne<Ranking, unknown>('id');
const storeRankings = storeList<Ranking, unknown>('id');

/** Rankings of single players and teams. Whole pages are in `leaderboardRankings`. */
export const userLeaderboardRankings = createDomain(
  'userLeaderboardRankings',
  createEntitiesState<Ranking>(),
)
  .addRequest(getUserLeaderboardRankings, {
    // A null payload means that the user has no ranking. There is no `id` to store it under, so
    // only the null result is recorded.
    success(state, action) {
      if (action.payload) storeRanking(state, action);
      else setResult(state, action, null);
    },
  })
  .addRequest(getUserLeaderboardRankingV2, {success: storeRankings})
  .addRequest(getLeaderboardRankings, {
    // `storeRankings` expects a list, so the action is copied with the page's rankings as its
    // payload. Without rankings the state stays unchanged, but an empty list is still stored.
    success(state, action) {
      const rankings = action.payload?.rankings;
      if (rankings) storeRankings(state, {...action, payload: rankings});
    },
  })
  .addRequest(updateUserRank, {success: storeOne('id', mergeEntity)});
