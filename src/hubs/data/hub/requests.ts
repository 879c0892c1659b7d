/*
 * Wraps the hub API calls as requests and mutations of the `hubs` domain, which `slice.ts`
 * registers to store their results. The type arguments of the extractors state what a caller
 * passes in and what is taken from the response.
 */
import type {UploadResponse} from '#/core/requests/caseReducers';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Hub, WithHubId} from './types';

export const getHub = createRequest(
  'hubs',
  'getHub',
  extractPayload<WithHubId, Hub>(({hubId}) => api.getHub(hubId)),
);

export const getOrganizerHubs = createRequest(
  'hubs',
  'getOrganizerHubs',
  extractPayload<api.QueryParams, {items?: Hub[]}>(api.getOrganizerHubs),
);

export const createHub = createMutation(
  'hubs',
  'createHub',
  extractPayload<Partial<Hub>, Hub>(api.createHub),
);

export const updateHub = createMutation(
  'hubs',
  'updateHub',
  extractPayload<api.HubChange, Hub>(api.updateHub),
);

/**
 * The result is a `Hub` because deleting only archives it. `userId` is accepted but not sent.
 */
export const deleteHub = createMutation(
  'hubs',
  'deleteHub',
  extractPayload<WithHubId & {userId?: string}, Hub>(({hubId}) => api.deleteHub(hubId)),
);

/**
 * Image uploads answer with an `UploadResponse` instead of a hub, and the slice copies the image
 * into the matching field.
 */
const createImageMutation = (event: string, apiCall: typeof api.setHubAvatar) =>
  createMutation('hubs', event, extractData<api.HubImage, UploadResponse>(apiCall));

export const updateHubAvatar = createImageMutation('updateHubAvatar', api.setHubAvatar);
export const updateHubCover = createImageMutation('updateHubCover', api.setHubCover);
export const updateHubFeaturingImage = createImageMutation(
  'updateHubFeaturingImage',
  api.setHubFeaturingImage,
);
