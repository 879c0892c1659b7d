/*
 * Builds the REST calls for championship memberships. Calls about one championship go through the
 * shared `championships` endpoint, while the list of a user's memberships has an endpoint of its
 * own. The methods take the IDs out of their arguments for the path and send the remaining fields
 * as query parameters or as the request body.
 */
import zelvanApi from '#/core/rest/zelvanApi';
import {buildPath, championships} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import type {ChampionshipMembership, MembershipFilters} from './types';

const memberships = zelvanApi.createEndpoint('/championships/v1/membership');

/**
 * Apart from the two IDs, these fields form the request body, so a field added here is also sent
 * to the server.
 */
export type MembershipChange = ChampionshipUserArgs &
  Pick<ChampionshipMembership, 'roles' | 'permissions' | 'teamId'>;
export type UserMembershipFilters = MembershipFilters & {userId: string};

const getMembershipPath = (championshipId: string, userId: string) =>
  buildPath(championshipId, 'membership', userId);

export const membershipApi = {
  getChampionshipMembershipByUser: (championshipId: string, userId: string) =>
    championships.get(getMembershipPath(championshipId, userId)),
  getChampionshipMemberships: ({
    championshipId,
    ...params
  }: WithChampionshipId & MembershipFilters) =>
    championships.get(buildPath(championshipId, 'membership'), {params}),
  // Both `payload` and `items` are optional in the response type, so callers must handle a
  // response without them.
  getUserChampionshipMemberships: ({userId, ...params}: UserMembershipFilters) =>
    memberships.get<{payload?: {items?: ChampionshipMembership[]}}>(buildPath('user', userId), {
      params,
    }),
  createChampionshipMembership: ({championshipId, userId, ...fields}: MembershipChange) =>
    championships.post(getMembershipPath(championshipId, userId), fields),
  updateChampionshipMembership: ({championshipId, userId, ...fields}: MembershipChange) =>
    championships.put(getMembershipPath(championshipId, userId), fields),
  deleteChampionshipMembership: ({championshipId, userId}: ChampionshipUserArgs) =>
    championships.delete(getMembershipPath(championshipId, userId)),
};
