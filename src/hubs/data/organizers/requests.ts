/*
 * Defines the requests and mutations of the organizers domain on top of the API functions. Two
 * small factories cover the mutations: one for calls that answer with an organizer, the other for
 * image uploads, which answer with upload data.
 */
import type {UploadResponse} from '#/core/requests/caseReducers';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Organizer, WithOrganizerId} from './types';

/**
 * Unwraps the ID, because the API function takes a plain string while requests take an argument
 * object.
 */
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

/**
 * The type of the arguments is inferred from the API function, so each mutation accepts exactly
 * what its call needs.
 */
const createOrganizerMutation = <A>(
  event: string,
  apiCall: (args: A) => ReturnType<typeof api.getOrganizer>,
) => createMutation('organizers', event, extractPayload<A, Organizer>(apiCall));

export const createOrganizer = createOrganizerMutation('createOrganizer', api.createOrganizer);
export const updateOrganizer = createOrganizerMutation('updateOrganizer', api.updateOrganizer);
export const createOrganizerSponsor = createOrganizerMutation(
  'createOrganizerSponsor',
  api.createOrganizerSponsor,
);
export const updateOrganizerSponsor = createOrganizerMutation(
  'updateOrganizerSponsor',
  api.updateOrganizerSponsor,
);
export const deleteOrganizerSponsor = createOrganizerMutation(
  'deleteOrganizerSponsor',
  api.deleteOrganizerSponsor,
);

/**
 * Callers pass the organizer's ID as id, and it is renamed to organizerId for the API. Uses
 * extractData instead of extractPayload, with UploadResponse as the result type.
 */
const createImageMutation = (event: string, apiCall: typeof api.updateOrganizerAvatar) =>
  createMutation(
    'organizers',
    event,
    extractData<{id: string; upload_id: string}, UploadResponse>(({id, upload_id}) =>
      apiCall({organizerId: id, upload_id}),
    ),
  );

export const updateOrganizerAvatar = createImageMutation(
  'updateOrganizerAvatar',
  api.updateOrganizerAvatar,
);
export const updateOrganizerCover = createImageMutation(
  'updateOrganizerCover',
  api.updateOrganizerCover,
);
