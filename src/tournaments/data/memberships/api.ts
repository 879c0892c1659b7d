import zelvanApi from '#/core/rest/zelvanApi';
import {championships, path} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import type {ChampionshipMembership, MembershipFilters} from './types';

const memberships = zelvanApi.createEndpoint('/championships/v1/membership');

export type MembershipChange = ChampionshipUserArgs &
  Pick<ChampionshipMembership, 'roles' | 'permissions' | 'teamId'>;
export type UserMembershipFilters = MembershipFilters & {userId: string};

const of = (championshipId: string, userId: string) => path(championshipId, 'membership', userId);

export const membershipApi = {
  getChampionshipMembershipByUser: (championshipId: string, userId: string) =>
    championships.get(of(championshipId, userId)),
  getChampionshipMemberships: ({
    championshipId,
    ...params
  }: WithChampionshipId & MembershipFilters) =>
    championships.get(path(championshipId, 'membership'), {params}),
  getUserChampionshipMemberships: ({userId, ...params}: UserMembershipFilters) =>
    memberships.get<{payload?: {items?: ChampionshipMembership[]}}>(path('user', userId), {params}),
  createChampionshipMembership: ({championshipId, userId, ...fields}: MembershipChange) =>
    championships.post(of(championshipId, userId), fields),
  updateChampionshipMembership: ({championshipId, userId, ...fields}: MembershipChange) =>
    championships.put(of(championshipId, userId), fields),
  deleteChampionshipMembership: ({championshipId, userId}: ChampionshipUserArgs) =>
    championships.delete(of(championshipId, userId)),
};
