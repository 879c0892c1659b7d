/*
 * Defines the requests for the signed-in user's memberships on top of the monetization API. The
 * slice stores the list from `getMemberships` and the single membership that `cancelRenewal` and
 * `setReminder` return, so those two need no reload afterwards.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from '../monetization/api';
import type {Membership, MembershipsQuery} from './types';

/**
 * Has to stay equal to the name of the slice and of the socket actions.
 */
const DOMAIN = 'memberships_next';

export const getMemberships = createRequest(
  DOMAIN,
  'getMemberships',
  extractPayload<MembershipsQuery | undefined, Membership[] | undefined>(api.getMemberships),
);

export const markNotificationAsRead = createMutation(
  DOMAIN,
  'markNotificationAsRead',
  extractPayload<{id: string}, unknown>(api.markNotificationAsRead),
);

export const cancelRenewal = createMutation(
  DOMAIN,
  'cancelRenewal',
  extractPayload<Parameters<typeof api.cancelRenewal>[0], Membership>(api.cancelRenewal),
);

export const setReminder = createMutation(
  DOMAIN,
  'setReminder',
  extractPayload<Parameters<typeof api.setReminder>[0], Membership>(api.setReminder),
);
