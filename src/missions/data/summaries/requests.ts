import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {getActiveUserMembershipSummaries} from '../monetization/api';
import type {MembershipSummary, OfUser} from './types';

export const getUserMembershipSummaries = createRequest(
  'userMembershipsSummaries',
  'getUserMembershipSummaries',
  extractPayload<OfUser, MembershipSummary[]>(getActiveUserMembershipSummaries),
);
