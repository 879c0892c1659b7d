/*
 * Defines the request that loads a user's membership summaries, under the same domain name as the
 * slice that stores them.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {getActiveUserMembershipSummaries} from '../monetization/api';
import type {MembershipSummary, WithUserId} from './types';

export const getUserMembershipSummaries = createRequest(
  'userMembershipsSummaries',
  'getUserMembershipSummaries',
  extractPayload<WithUserId, MembershipSummary[]>(getActiveUserMembershipSummaries),
);
