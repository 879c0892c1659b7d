/*
 * Wraps the REST calls for invitation links as requests and mutations of the `invites` domain. The
 * slice imports these objects and attaches the handlers that store or delete records, so the
 * arguments declared here are also what a handler finds in `meta.request.args`.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {AcceptedInvite, InviteRecord, NewInvite} from './types';

interface InviteLinksPage {
  content?: InviteRecord[];
  totalElements?: number;
}

export const getActiveLinks = createRequest(
  'invites',
  'getActiveLinks',
  extractPayload<api.LinksQuery, InviteLinksPage | undefined>(api.getActiveLinks),
  {totalCountSelector: links => links?.totalElements},
);

export const getInviteByCode = createRequest(
  'invites',
  'getInviteByCode',
  extractPayload<{code: string}, InviteRecord | undefined>(({code}) => api.getInviteByCode(code)),
);

export const createInvite = createMutation(
  'invites',
  'createInvite',
  extractPayload<NewInvite, InviteRecord>(api.createInvite),
);

/**
 * The slice compares this `code` with the stored records to remove the deleted link, so renaming
 * the argument requires a change there too.
 */
export const deleteInvite = createMutation(
  'invites',
  'deleteInvite',
  extractData<{code: string}, unknown>(({code}) => api.deleteInvite(code)),
);

/** Despite its name, `inviteId` is the code of the invitation link. */
export const acceptInvite = createMutation(
  'invites',
  'acceptInvite',
  extractPayload<{inviteId: string}, AcceptedInvite | undefined>(({inviteId}) =>
    api.acceptInvitation(inviteId),
  ),
);
