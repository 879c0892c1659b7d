import type {UploadAnswer} from '#/core/requests/cases';
import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Hub, OfHub} from './types';

export const getHub = createRequest(
  'hubs',
  'getHub',
  extractPayload<OfHub, Hub>(({hubId}) => api.getHub(hubId)),
);

export const getOrganizerHubs = createRequest(
  'hubs',
  'getOrganizerHubs',
  extractPayload<api.Query, {items?: Hub[]}>(api.getOrganizerHubs),
);

export const createHub = createWrite(
  'hubs',
  'createHub',
  extractPayload<Partial<Hub>, Hub>(api.createHub),
);

export const updateHub = createWrite(
  'hubs',
  'updateHub',
  extractPayload<api.HubChange, Hub>(api.updateHub),
);

export const deleteHub = createWrite(
  'hubs',
  'deleteHub',
  extractPayload<OfHub & {userId?: string}, Hub>(({hubId}) => api.deleteHub(hubId)),
);

const createUpload = (event: string, send: typeof api.setHubAvatar) =>
  createWrite('hubs', event, extractData<api.HubPicture, UploadAnswer>(send));

export const updateHubAvatar = createUpload('updateHubAvatar', api.setHubAvatar);
export const updateHubCover = createUpload('updateHubCover', api.setHubCover);
export const updateHubFeaturingImage = createUpload(
  'updateHubFeaturingImage',
  api.setHubFeaturingImage,
);
