import {ONCE, READS} from '#/core/rest/client';
import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {type TeamRecord, type TeamRole, type TeamSocials, TeamType} from './types';

const v1 = zelvanApi.createEndpoint('/teams/v1/teams');
const v2 = zelvanApi.createEndpoint('/teams/v2/teams');
const v3 = zelvanApi.createEndpoint('/teams/v3/teams');

interface OfTeam {
  id: string;
}
interface OfMember extends OfTeam {
  userId: string;
}
interface Picture extends OfTeam {
  upload_id: string;
}
export interface UserTeams {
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

const member = ({id, userId}: OfMember) => `${pathSegment(id)}/users/${pathSegment(userId)}`;
const invitation = ({id, userId}: OfMember) =>
  `${pathSegment(id)}/invitation/${pathSegment(userId)}`;

export const getTeamV2 = ({teamId}: {teamId: string}) => v1.get(pathSegment(teamId));
export const getTeamV3 = ({teamId}: {teamId: string}) => v3.get(pathSegment(teamId));
export const getTeams = ({teamIds}: {teamIds: string[]}) =>
  v2.post('batch-get', {ids: teamIds}, READS);
export const getTeamsV3 = ({teamIds}: {teamIds: string[]}) =>
  v3.post('batch-get', {ids: teamIds}, READS);
export const getUserTeams = ({userId, ...query}: UserTeams) =>
  v1.get('', {params: {user_id: userId, ...query}});

export const createTeamV2 = ({team_type = TeamType.Premade, ...team}: NewTeam) =>
  v1.post('', {...team, team_type});
export const deleteTeam = ({id}: OfTeam) => v1.delete(pathSegment(id));
export const convertTemporaryTeam = ({id, teamName}: OfTeam & {teamName: string}) =>
  v3.post(`${pathSegment(id)}/promote-temporary`, {id, name: teamName});
export const convertTemporaryTeamV3 = convertTemporaryTeam;

export const inviteUserV2 = ({id, userId}: OfMember) =>
  v1.post(`${pathSegment(id)}/invitation`, {user_id: userId});
export const acceptInviteV2 = (invited: OfMember) => v1.put(invitation(invited), undefined, ONCE);
export const rejectInviteV2 = (invited: OfMember) => v1.delete(invitation(invited));
export const removeMemberV2 = (leaving: OfMember) => v1.delete(member(leaving));
export const updateMemberRole = (change: OfMember & {params: {role: TeamRole}}) =>
  v1.put(member(change), change.params, ONCE);

export const updateAvatar = ({id, upload_id}: Picture) =>
  v1.put(`${pathSegment(id)}/avatar`, {upload_id});
export const updateCover = ({id, upload_id}: Picture) =>
  v1.put(`${pathSegment(id)}/cover`, {upload_id});
export const updateSocial = ({id, socials}: OfTeam & {socials: TeamSocials}) =>
  v1.post(`${pathSegment(id)}/socials`, socials);
export const updateTeamV2 = ({id, ...changes}: OfTeam & Partial<TeamRecord>) =>
  v1.put(pathSegment(id), changes);
