/*
 * Wraps the REST calls for teams. Each function takes one argument object, moves ids into the
 * path, query or body, and returns the client's response as it is. The endpoints differ only in
 * the API version, and `requests.ts` builds the store requests on top of these functions.
 */
import {NO_RETRIES, READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {type TeamRecord, type TeamRole, type TeamSocials, TeamType} from './types';

const v1 = zelvanApi.createEndpoint('/teams/v1/teams');
const v2 = zelvanApi.createEndpoint('/teams/v2/teams');
const v3 = zelvanApi.createEndpoint('/teams/v3/teams');

interface WithTeamId {
  id: string;
}
interface TeamMemberRef extends WithTeamId {
  userId: string;
}
/**
 * `upload_id` keeps the spelling of the request body, because it is sent under the same name.
 */
interface TeamPictureUpdate extends WithTeamId {
  upload_id: string;
}
export interface UserTeamsQuery {
  userId: string;
  game?: string;
  limit?: number;
  offset?: number;
}
interface NewTeam {
  game: string;
  name: string;
  nickname: string;
  leader: string;
  team_type?: TeamType;
}

/**
 * Encodes the two ids separately, because the slashes between the segments must stay literal. Ids
 * "t1" and "u1" give "t1/users/u1".
 */
const getMemberPath = ({id, userId}: TeamMemberRef) =>
  `${encodePathSegment(id)}/users/${encodePathSegment(userId)}`;
const getInvitationPath = ({id, userId}: TeamMemberRef) =>
  `${encodePathSegment(id)}/invitation/${encodePathSegment(userId)}`;

// The version in a function's name can differ from the API's version. For example, `getTeamV2`
// calls version 1.
export const getTeamV2 = ({teamId}: {teamId: string}) => v1.get(encodePathSegment(teamId));
export const getTeamV3 = ({teamId}: {teamId: string}) => v3.get(encodePathSegment(teamId));
/**
 * Uses POST only to carry the ids in the body. `READ_ONLY_POST` marks the call as one that changes
 * nothing.
 */
export const getTeams = ({teamIds}: {teamIds: string[]}) =>
  v2.post('batch-get', {ids: teamIds}, READ_ONLY_POST);
export const getTeamsV3 = ({teamIds}: {teamIds: string[]}) =>
  v3.post('batch-get', {ids: teamIds}, READ_ONLY_POST);
/**
 * Only `userId` is renamed for the query. The other fields are passed under their own names.
 */
export const getUserTeams = ({userId, ...query}: UserTeamsQuery) =>
  v1.get('', {params: {user_id: userId, ...query}});

/**
 * The default fills in an omitted type, so the body contains `team_type` even if the caller leaves
 * it out.
 */
export const createTeamV2 = ({team_type = TeamType.Premade, ...team}: NewTeam) =>
  v1.post('', {...team, team_type});
export const deleteTeam = ({id}: WithTeamId) => v1.delete(encodePathSegment(id));
/**
 * The id goes into both the path and the body, and `teamName` is sent as `name`.
 */
export const convertTemporaryTeam = ({id, teamName}: WithTeamId & {teamName: string}) =>
  v3.post(`${encodePathSegment(id)}/promote-temporary`, {id, name: teamName});
export const convertTemporaryTeamV3 = convertTemporaryTeam;

export const inviteUserV2 = ({id, userId}: TeamMemberRef) =>
  v1.post(`${encodePathSegment(id)}/invitation`, {user_id: userId});
/**
 * The path already holds both ids, so there is no body. The explicit `undefined` keeps
 * `NO_RETRIES` in the position of the options.
 */
export const acceptInviteV2 = (memberRef: TeamMemberRef) =>
  v1.put(getInvitationPath(memberRef), undefined, NO_RETRIES);
export const rejectInviteV2 = (memberRef: TeamMemberRef) => v1.delete(getInvitationPath(memberRef));
export const removeMemberV2 = (memberRef: TeamMemberRef) => v1.delete(getMemberPath(memberRef));
/**
 * Only `params` becomes the body. The ids are used for the path alone.
 */
export const updateMemberRole = (change: TeamMemberRef & {params: {role: TeamRole}}) =>
  v1.put(getMemberPath(change), change.params, NO_RETRIES);

export const updateAvatar = ({id, upload_id}: TeamPictureUpdate) =>
  v1.put(`${encodePathSegment(id)}/avatar`, {upload_id});
export const updateCover = ({id, upload_id}: TeamPictureUpdate) =>
  v1.put(`${encodePathSegment(id)}/cover`, {upload_id});
export const updateSocial = ({id, socials}: WithTeamId & {socials: TeamSocials}) =>
  v1.post(`${encodePathSegment(id)}/socials`, socials);
/**
 * Takes the id out of the changes, so the body holds just the fields to update.
 */
export const updateTeamV2 = ({id, ...changes}: WithTeamId & Partial<TeamRecord>) =>
  v1.put(encodePathSegment(id), changes);
