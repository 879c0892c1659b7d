import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Hub, HubApplicationStatus, HubMemberRef, WithHubId} from './types';

const v1 = zelvanApi.createEndpoint('/hubs/v1');
const v2 = zelvanApi.createEndpoint('/hubs/v2');

export type Query = Record<string, unknown>;

interface Page {
  limit?: number;
  offset?: number;
}

export interface HubPicture {
  id: string;
  upload_id: string;
}

export interface HubChange extends WithHubId {
  updatedProps: Partial<Hub>;
}

export interface MembersQuery extends WithHubId, Page {
  nicknameFilter?: string;
  roleFilter?: string;
}

export interface MembershipsQuery extends Page {
  userId: string;
  category?: string;
  games?: string;
}

const hub = (hubId: string) => `/hub/${encodePathSegment(hubId)}`;
const pathOf =
  (subject: string) =>
  ({hubId, userId}: HubMemberRef) =>
    `${hub(hubId)}/${subject}/${encodePathSegment(userId)}`;
const membership = pathOf('membership');
const application = pathOf('application');
const ban = pathOf('ban');
const invite = pathOf('invite');

// Hubs

const summaries = (ids: string[]) => `/hubs?ids=${ids.map(encodeURIComponent).join(',')}`;
const change = (guid: string, fields: object) => v1.put(hub(guid), {...fields, guid});
const setPicture =
  (kind: string) =>
  ({id, upload_id}: HubPicture) =>
    v1.post(`${hub(id)}/upload/${kind}`, {uploadId: upload_id});

export const getHub = (hubId: string) => v1.get(hub(hubId));
export const getOrganizerHubs = (params: Query) => v1.get('/hub', {params});
export const createHub = ({userId: _, ...fields}: Partial<Hub> & {userId?: string}) =>
  v1.post('/hub', fields);
export const updateHub = ({hubId, updatedProps}: HubChange) => change(hubId, updatedProps);
/** The service deletes no hub, it archives it. */
export const deleteHub = (guid: string) => change(guid, {archived: true});
export const putHubAvatar = (guid: string, avatar: string) => change(guid, {avatar});
export const putHubBackground = (guid: string, coverImage: string) => change(guid, {coverImage});
export const setHubAvatar = setPicture('avatar');
export const setHubCover = setPicture('cover');
export const setHubFeaturingImage = setPicture('featuring');
export const getHubsConfiguration = () => v1.get('/configuration');
export const getHubsSummariesByIds = ({ids}: {ids: string[]}) => v1.get(summaries(ids));
export const getHubsSummariesByIdsV2 = ({ids}: {ids: string[]}) => v2.get(summaries(ids));

// Members

export const getHubMembership = (hubId: string, userId: string) =>
  v1.get(membership({hubId, userId}));
export const getHubMembers = ({hubId, nicknameFilter, roleFilter, ...query}: MembersQuery) =>
  v1.get(`${hub(hubId)}/membership`, {
    params: {...query, userNickname: nicknameFilter, roles: roleFilter},
  });
export const joinHub = (member: HubMemberRef) => v1.post(membership(member));
export const leaveHub = (member: HubMemberRef) => v1.delete(membership(member));
export const setHubMemberRoles = ({roles, ...member}: HubMemberRef & {roles: string[]}) =>
  v1.put(membership(member), {roles});
export const getHubMemberships = ({userId, category, limit, offset, games}: MembershipsQuery) =>
  v1.get(`/user/${encodePathSegment(userId)}/membership`, {
    params: {limit, offset, games, category},
  });
export const getUserCompetitionsMemberships = ({
  userId,
  game,
  category,
  limit,
  offset,
}: Omit<MembershipsQuery, 'games'> & {game?: string}) =>
  v1.get('/user/membership/competitions', {
    params: {limit, offset, category, ids: userId, games: game},
  });

// Applications

export const getHubApplication = (member: HubMemberRef) => v1.get(application(member));
export const getHubApplications = ({hubId, ...params}: WithHubId & Query) =>
  v1.get(`${hub(hubId)}/application`, {params});
export const applyToHub = ({applicantInput, ...member}: HubMemberRef & {applicantInput: string}) =>
  v1.post(application(member), {applicantInput});
export const acceptHubApplication = (member: HubMemberRef) =>
  v1.post(`${application(member)}/accept`);
export const updateHubApplication = ({
  status,
  ...member
}: HubMemberRef & {status: HubApplicationStatus}) =>
  v1.put(application(member), {status}, NO_RETRIES);

// Bans

export const getHubBans = (hubId: string, {nickname, ...query}: {nickname?: string} & Query) =>
  v1.get(`${hub(hubId)}/ban`, {params: {userNickname: nickname, ...query}});
export const setHubBan = (hubId: string, userId: string, reason: string) =>
  v1.post(ban({hubId, userId}), {hubId, reason, userId});
export const deleteHubBan = (hubId: string, userId: string) => v1.delete(ban({hubId, userId}));

// Invitations of one player

export const getHubInvite = (member: HubMemberRef) => v1.get(invite(member));
export const getHubInvites = ({hubId, ...params}: WithHubId & Query) =>
  v1.get(`${hub(hubId)}/invite`, {params});
export const inviteUser = (member: HubMemberRef) => v1.post(invite(member));
export const cancelUserInvite = (member: HubMemberRef) => v1.delete(invite(member));
export const ignoreUserInvite = (member: HubMemberRef) =>
  v1.put(`${invite(member)}/ignore`, undefined, NO_RETRIES);
export const getUserInvites = ({
  userId,
  limit,
  offset,
  sort,
}: Page & {userId: string; sort?: string}) =>
  v1.get(`/user/${encodePathSegment(userId)}/invite`, {params: {limit, offset, sort}});
