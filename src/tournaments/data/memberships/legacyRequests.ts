/*
 * Fetches the user's championship memberships and keeps the championships in two reducers. The
 * response is first normalized into memberships, championships and a list of IDs. On success one
 * reducer adds the championship IDs to the current user's list and the other merges the
 * championships, so a reader takes the IDs from the first and looks them up in the second.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {
  makeAddMultiToLeafArray,
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
} from '#/core/store/recordStoreHelpers';
import type {ItemsResponse} from '../championship/types';
import {membershipApi} from './api';
import type {ChampionshipMembership, ChampionshipSummary, NormalizedMemberships} from './types';

export const FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_REQUEST =
  'FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_REQUEST';
export const FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS =
  'FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS';
export const FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE =
  'FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE';

export function normalizeChampionshipMemberships(
  list?: ItemsResponse<ChampionshipMembership>,
): NormalizedMemberships {
  // Drops null entries and memberships without a championship ID, because the code below reads
  // `championship.id` without a check. If `items` isn't an array, the result is empty but has the
  // same shape.
  const items = (Array.isArray(list?.items) ? list.items : []).filter(
    item => item?.championship?.id,
  );
  // Each membership keeps only the ID of its championship, which is stored once: two memberships
  // in championship c give two entries under `championshipMemberships` and one under
  // `championships`. The IDs in `result` keep the order of the response.
  return {
    entities: {
      championshipMemberships: Object.fromEntries(
        items.map(item => [item.id, {...item, championship: item.championship.id}]),
      ),
      championships: Object.fromEntries(
        items.map(({championship}) => [championship.id, championship]),
      ),
    },
    result: {items: items.map(({id}) => id)},
  };
}

/**
 * Fetches the user's championships. The chat needs them when it connects, because each running
 * championship has a chat room.
 */
export const {
  request: fetchUserChampionshipMembershipsRequest,
  success: fetchUserChampionshipMembershipsSuccess,
  failure: fetchUserChampionshipMembershipsFailure,
} = createApiModule(
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_REQUEST,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_FAILURE,
  membershipApi.getUserChampionshipMemberships,
  body => normalizeChampionshipMemberships(body?.payload),
);

/** The IDs of the user's championships, stored under the key "currentUser". */
export const championshipMemberships = makeReducer(makeEmptyObject<string[]>, {
  [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: makeAddMultiToLeafArray(
    () => 'currentUser',
    ({entities}: NormalizedMemberships) => Object.keys(entities.championships ?? {}),
    {unshift: true},
  ),
});

export const championships = makeReducer(makeEmptyObject<ChampionshipSummary>, {
  [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: makeMergeEntities('championships'),
});
