/*
 * Defines the requests and mutations for championship memberships, all in one store domain. Each
 * one wraps a method of the API object in an extractor, which takes the useful part out of the
 * response, and passes it to a creator together with the domain and a unique name. The selectors
 * use the ID function from here to find a membership by championship and user.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractData, extractPayload} from '#/core/rest/extract';
import type {ItemsResponse, WithChampionshipId} from '../championship/types';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import {membershipApi as api, type MembershipChange, type UserMembershipFilters} from './api';
import type {ChampionshipMembership as Membership, MembershipFilters} from './types';

/**
 * The selectors read the entities from the state key of the same name, so the two must change
 * together.
 */
const DOMAIN = 'championshipMemberships_next';

/**
 * The championship comes first. Both arguments are strings, so the compiler doesn't notice if they
 * are swapped, and the lookup then misses.
 */
export const generateChampionshipMembershipId = (championshipId: string, userId: string): string =>
  generateCustomId(championshipId, userId);

export const getChampionshipMembership = createRequest(
  DOMAIN,
  'getChampionshipMembership',
  extractPayload<ChampionshipUserArgs, Membership>(({championshipId, userId}) =>
    api.getChampionshipMembershipByUser(championshipId, userId),
  ),
  {
    // Identifies the request by the same ID that the selectors use to look up the membership.
    hashArguments: ({championshipId, userId}) =>
      generateChampionshipMembershipId(championshipId, userId),
  },
);
export const getChampionshipMemberships = createRequest(
  DOMAIN,
  'getChampionshipMemberships',
  extractPayload<WithChampionshipId & MembershipFilters, ItemsResponse<Membership>>(
    api.getChampionshipMemberships,
  ),
);
export const getUserChampionshipMemberships = createRequest(
  DOMAIN,
  'getUserChampionshipMemberships',
  extractPayload<UserMembershipFilters, ItemsResponse<Membership>>(
    api.getUserChampionshipMemberships,
  ),
);

export const createChampionshipMembership = createMutation(
  DOMAIN,
  'createChampionshipMembership',
  extractPayload<MembershipChange, Membership>(api.createChampionshipMembership),
);
export const updateChampionshipMembership = createMutation(
  DOMAIN,
  'updateChampionshipMembership',
  extractPayload<MembershipChange, Membership>(api.updateChampionshipMembership),
);
export const deleteChampionshipMembership = createMutation(
  DOMAIN,
  'deleteChampionshipMembership',
  extractData(api.deleteChampionshipMembership),
);
