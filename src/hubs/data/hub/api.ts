/*
 * Builds the REST calls for hubs and their members, applications, bans and personal invitations.
 * Path helpers turn ids into encoded path segments, and the exported functions combine these paths
 * with a verb, query parameters or a body. They return the endpoint's result as it is, so
 * unpacking and storing a response is left to the callers, such as `requests.ts`.
 */
import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Hub, HubApplicationStatus, HubMemberRef, WithHubId} from './types';

const v1 = zelvanApi.createEndpoint('/hubs/v1');
const v2 = zelvanApi.createEndpoint('/hubs/v2');

export type QueryParams = Record<string, unknown>;

interface PageArgs {
  limit?: number;
  offset?: number;
}

export interface HubImage {
  id: string;
  upload_id: string;
}

/**
 * `hubId` selects the hub, and only the fields in `updatedProps` are sent as changes.
 */
export interface HubChange extends WithHubId {
  updatedProps: Partial<Hub>;
}

export interface MembersQuery extends WithHubId, PageArgs {
  nicknameFilter?: string;
  roleFilter?: string;
}

export interface MembershipsQuery extends PageArgs {
  userId: string;
  category?: string;
  games?: string;
}

/**
 * The id is encoded so that it stays a single path segment: `x?y=1` becomes `x%3Fy%3D1` and can't
 * start a query.
 */
const getHubPath = (hubId: string) => `/hub/${encodePathSegment(hubId)}`;
/**
 * Takes the subject first and the member later, so each subject gets its own path function.
 * `createMemberPath('ban')({hubId: 'h', userId: 'u'})` returns `/hub/h/ban/u`.
 */
const createMemberPath =
  (subject: string) =>
  ({hubId, userId}: HubMemberRef) =>
    `${getHubPath(hubId)}/${subject}/${encodePathSegment(userId)}`;
const getMembershipPath = createMemberPath('membership');
const getApplicationPath = createMemberPath('application');
const getBanPath = createMemberPath('ban');
const getInvitePath = createMemberPath('invite');

/**
 * Encodes each id before joining, so that only the commas between ids act as separators: `['a',
 * 'b,c']` becomes `/hubs?ids=a,b%2Cc`.
 */
const getSummariesPath = (ids: string[]) => `/hubs?ids=${ids.map(encodeURIComponent).join(',')}`;
/**
 * The service gets the id in the path and in the body. `guid` comes after the spread, so a `guid`
 * in `fields` can't make the two differ.
 */
const putHub = (guid: string, fields: object) => v1.put(getHubPath(guid), {...fields, guid});
/**
 * Links a finished upload to the hub. Only the upload's id is sent, renamed from `upload_id` to
 * `uploadId`, not the image itself.
 */
const createImageUpload =
  (imageType: string) =>
  ({id, upload_id}: HubImage) =>
    v1.post(`${getHubPath(id)}/upload/${imageType}`, {uploadId: upload_id});

export const getHub = (hubId: string) => v1.get(getHubPath(hubId));
export const getOrganizerHubs = (params: QueryParams) => v1.get('/hub', {params});
/**
 * `userId` is taken out here so that it doesn't end up in the body as a field of the hub.
 */
export const createHub = ({userId: _, ...fields}: Partial<Hub> & {userId?: string}) =>
  v1.post('/hub', fields);
export const updateHub = ({hubId, updatedProps}: HubChange) => putHub(hubId, updatedProps);
/** Archives the hub, because the service can't delete hubs. */
export const deleteHub = (guid: string) => putHub(guid, {archived: true});
export const putHubAvatar = (guid: string, avatar: string) => putHub(guid, {avatar});
/**
 * Writes `coverImage`. The hub's `backgroundImage` is a separate field and isn't part of this
 * request.
 */
export const putHubBackground = (guid: string, coverImage: string) => putHub(guid, {coverImage});
export const setHubAvatar = createImageUpload('avatar');
export const setHubCover = createImageUpload('cover');
export const setHubFeaturingImage = createImageUpload('featuring');
export const getHubsConfiguration = () => v1.get('/configuration');
export const getHubsSummariesByIds = ({ids}: {ids: string[]}) => v1.get(getSummariesPath(ids));
export const getHubsSummariesByIdsV2 = ({ids}: {ids: string[]}) => v2.get(getSummariesPath(ids));

export const getHubMembership = (hubId: string, userId: string) =>
  v1.get(getMembershipPath({hubId, userId}));
/**
 * After the two filters are taken out, `query` holds `limit` and `offset`. The filters are sent
 * under the service's names, `userNickname` and `roles`.
 */
export const getHubMembers = ({hubId, nicknameFilter, roleFilter, ...query}: MembersQuery) =>
  v1.get(`${getHubPath(hubId)}/membership`, {
    params: {...query, userNickname: nicknameFilter, roles: roleFilter},
  });
/**
 * Reading, joining, leaving and changing roles use the same membership path and differ only in the
 * verb and body.
 */
export const joinHub = (member: HubMemberRef) => v1.post(getMembershipPath(member));
export const leaveHub = (member: HubMemberRef) => v1.delete(getMembershipPath(member));
export const setHubMemberRoles = ({roles, ...member}: HubMemberRef & {roles: string[]}) =>
  v1.put(getMembershipPath(member), {roles});
export const getHubMemberships = ({userId, category, limit, offset, games}: MembershipsQuery) =>
  v1.get(`/user/${encodePathSegment(userId)}/membership`, {
    params: {limit, offset, games, category},
  });
/**
 * Unlike `getHubMemberships`, this passes the user in the query as `ids`, and the single `game` as
 * `games`.
 */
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

export const getHubApplication = (member: HubMemberRef) => v1.get(getApplicationPath(member));
/**
 * Everything except `hubId` is passed on as a query parameter.
 */
export const getHubApplications = ({hubId, ...params}: WithHubId & QueryParams) =>
  v1.get(`${getHubPath(hubId)}/application`, {params});
export const applyToHub = ({applicantInput, ...member}: HubMemberRef & {applicantInput: string}) =>
  v1.post(getApplicationPath(member), {applicantInput});
export const acceptHubApplication = (member: HubMemberRef) =>
  v1.post(`${getApplicationPath(member)}/accept`);
export const updateHubApplication = ({
  status,
  ...member
}: HubMemberRef & {status: HubApplicationStatus}) =>
  v1.put(getApplicationPath(member), {status}, NO_RETRIES);

/**
 * `query` is spread last, so a `userNickname` in it would replace `nickname`.
 */
export const getHubBans = (
  hubId: string,
  {nickname, ...query}: {nickname?: string} & QueryParams,
) => v1.get(`${getHubPath(hubId)}/ban`, {params: {userNickname: nickname, ...query}});
export const setHubBan = (hubId: string, userId: string, reason: string) =>
  v1.post(getBanPath({hubId, userId}), {hubId, reason, userId});
export const deleteHubBan = (hubId: string, userId: string) =>
  v1.delete(getBanPath({hubId, userId}));

// Invitations that are sent to a single player. Invitation links are in
// `src/hubs/data/invitations`.

export const getHubInvite = (member: HubMemberRef) => v1.get(getInvitePath(member));
export const getHubInvites = ({hubId, ...params}: WithHubId & QueryParams) =>
  v1.get(`${getHubPath(hubId)}/invite`, {params});
export const inviteUser = (member: HubMemberRef) => v1.post(getInvitePath(member));
export const cancelUserInvite = (member: HubMemberRef) => v1.delete(getInvitePath(member));
/**
 * The second argument is the body. It must be passed as `undefined` here, or `NO_RETRIES` would be
 * sent as the body instead of being used as options.
 */
export const ignoreUserInvite = (member: HubMemberRef) =>
  v1.put(`${getInvitePath(member)}/ignore`, undefined, NO_RETRIES);
export const getUserInvites = ({
  userId,
  limit,
  offset,
  sort,
}: PageArgs & {userId: string; sort?: string}) =>
  v1.get(`/user/${encodePathSegment(userId)}/invite`, {params: {limit, offset, sort}});
