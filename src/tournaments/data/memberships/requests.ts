import {createRequest, createWrite} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractData, extractPayload} from '#/core/rest/extract';
import type {ByChampionship, Items} from '../championship/types';
import type {ByUser} from '../subscriptions/types';
import {membershipApi as api, type MembershipChange, type UserMembershipFilters} from './api';
import type {ChampionshipMembership as Membership, MembershipFilters} from './types';

const DOMAIN = 'championshipMemberships_next';

export const generateChampionshipMembershipId = (championshipId: string, userId: string): string =>
  generateCustomId(championshipId, userId);

export const getChampionshipMembership = createRequest(
  DOMAIN,
  'getChampionshipMembership',
  extractPayload<ByUser, Membership>(({championshipId, userId}) =>
    api.getChampionshipMembershipByUser(championshipId, userId),
  ),
  {
    hashArguments: ({championshipId, userId}) =>
      generateChampionshipMembershipId(championshipId, userId),
  },
);
export const getChampionshipMemberships = createRequest(
  DOMAIN,
  'getChampionshipMemberships',
  extractPayload<ByChampionship & MembershipFilters, Items<Membership>>(
    api.getChampionshipMemberships,
  ),
);
export const getUserChampionshipMemberships = createRequest(
  DOMAIN,
  'getUserChampionshipMemberships',
  extractPayload<UserMembershipFilters, Items<Membership>>(api.getUserChampionshipMemberships),
);

export const createChampionshipMembership = createWrite(
  DOMAIN,
  'createChampionshipMembership',
  extractPayload<MembershipChange, Membership>(api.createChampionshipMembership),
);
export const updateChampionshipMembership = createWrite(
  DOMAIN,
  'updateChampionshipMembership',
  extractPayload<MembershipChange, Membership>(api.updateChampionshipMembership),
);
export const deleteChampionshipMembership = createWrite(
  DOMAIN,
  'deleteChampionshipMembership',
  extractData(api.deleteChampionshipMembership),
);
