/*
 * Defines the requests and mutations for hub memberships. Each one wraps a call of the hub API in
 * an extractor and registers it under the same domain, and the slice attaches reducers to them
 * that update the stored memberships.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import * as api from '../hub/api';
import type {HubMemberRef} from '../hub/types';
import type {HubMembership} from './types';

/**
 * Equals the state key that the selectors and the slice use.
 */
const DOMAIN = 'hubMemberships_next';

/**
 * The items can be missing, so check them before reading the list.
 */
type MembershipsPage = {items?: HubMembership[]};

/**
 * Builds the entity key for the slice and the selectors. The hub comes first in both places;
 * swapped arguments would look up another record.
 */
export const generateHubMembershipId = (hubId: string, userId: string) =>
  generateCustomId(hubId, userId);

/**
 * The hash uses the same ID as the entity, so the request is identified by the hub and the user
 * alone.
 */
export const getHubMembership = createRequest(
  DOMAIN,
  'getHubMembership',
  extractRecord<HubMemberRef, HubMembership>(({hubId, userId}) =>
    api.getHubMembership(hubId, userId),
  ),
  {hashArguments: ({hubId, userId}) => generateHubMembershipId(hubId, userId)},
);

export const getHubMemberships = createRequest(
  DOMAIN,
  'getHubMemberships',
  extractPayload<api.MembershipsQuery, MembershipsPage>(api.getHubMemberships),
);

export const getHubMembers = createRequest(
  DOMAIN,
  'getHubMembers',
  extractPayload<api.MembersQuery, MembershipsPage>(api.getHubMembers),
);

export const joinHub = createMutation(
  DOMAIN,
  'joinHub',
  extractPayload<HubMemberRef, HubMembership>(api.joinHub),
);

export const leaveHub = createMutation(
  DOMAIN,
  'leaveHub',
  extractPayload<HubMemberRef, unknown>(api.leaveHub),
);

export const setHubMembershipRoles = createMutation(
  DOMAIN,
  'setHubMembershipRoles',
  extractPayload<HubMemberRef & {roles: string[]}, HubMembership>(api.setHubMemberRoles),
);
