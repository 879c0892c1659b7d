import type {UploadResponse} from '#/core/requests/caseReducers';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Organizer, WithOrganizerId} from './types';

export const getOrganizerById = createRequest(
  'organizers',
  'getOrganizerById',
  extractPayload<WithOrganizerId, Organizer>(({organizerId}) => api.getOrganizer(organizerId)),
);

export const getOrganizers = createRequest(
  'organizers',
  'getOrganizers',
  extractPayload<{organizerIds: string[]}, {items?: Organizer[]}>(api.getOrganizers),
);

const createChange = <A>(event: string, send: (args: A) => ReturnType<typeof api.getOrganizer>) =>
  createMutation('organizers', event, extractPayload<A, Organizer>(send));

export const createOrganizer = createChange('createOrganizer', api.createOrganizer);
export const updateOrganizer = createChange('updateOrganizer', api.updateOrganizer);
export const createOrganizerSponsor = createChange(
  'createOrganizerSponsor',
  api.createOrganizerSponsor,
);
export const updateOrganizerSponsor = createChange(
  'updateOrganizerSponsor',
  api.updateOrganizerSponsor,
);
export const deleteOrganizerSponsor = createChange(
  'deleteOrganizerSponsor',
  api.deleteOrganizerSponsor,
);

const createUpload = (event: string, send: typeof api.updateOrganizerAvatar) =>
  createMutation(
    'organizers',
    event,
    extractData<{id: string; upload_id: string}, UploadResponse>(({id, upload_id}) =>
      send({organizerId: id, upload_id}),
    ),
  );

export const updateOrganizerAvatar = createUpload(
  'updateOrganizerAvatar',
  api.updateOrganizerAvatar,
);
export const updateOrganizerCover = createUpload('updateOrganizerCover', api.updateOrganizerCover);
