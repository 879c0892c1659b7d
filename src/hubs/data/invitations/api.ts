/*
 * Builds the calls for invitation links, which are addressed by a code in the path.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {AcceptedInvite, InviteRecord, NewInvite} from './types';

const invites = zelvanApi.createEndpoint('/invitations/v1/invite', {convertResponseKeys: true});

export interface LinksQuery {
  limit: number;
  offset?: number;
  [filter: string]: unknown;
}

export const createInvite = (body: NewInvite) => invites.post('', body);
/**
 * Turns the offset into a page number counted from 0: with a limit of 20, offset 40 gives page 2.
 * Offset 50 gives page 2 too, so offsets should be multiples of `limit`, which must not be 0.
 */
export const getActiveLinks = ({limit, offset = 0, ...filters}: LinksQuery) =>
  invites.get('', {params: {...filters, size: limit, page: Math.floor(offset / limit)}});
export const getInviteByCode = (code: string) =>
  invites.get<{payload: InviteRecord}>(encodePathSegment(code));
/** This endpoint accepts the invitation's id as well as its code. */
export const getInviteById = getInviteByCode;
export const acceptInvitation = (code: string) =>
  invites.post<{payload: AcceptedInvite}>(encodePathSegment(code));
export const deleteInvite = (code: string) => invites.delete(encodePathSegment(code));
