import {makeChannelId} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

const E = SocketEvents.PREMADE_TEAMS;
const makeTeamChannelId = makeChannelIdMaker('premade_team', undefined, '_');

const ofTeam = (name: string, event: string) =>
  createSocketAction('teams_next', name, ({teamId}: {teamId: string}) => ({
    channel: makeTeamChannelId(teamId),
    event,
  }));
const ofUser = (name: string, event: string) =>
  createSocketAction('teams_next', name, ({userId}: {userId: string}) => ({
    channel: makeChannelId(userId),
    event,
  }));

export const teamUpdated = ofTeam('teamUpdated', E.PREMADE_TEAM_UPDATED);
export const teamRolesUpdated = ofTeam('teamRolesUpdated', E.PREMADE_TEAM_ROLES_UPDATED);
export const teamDisbanded = ofTeam('teamDisbanded', E.PREMADE_TEAM_DISBANDED);
export const teamMemberInvited = ofTeam('teamMemberInvited', E.PREMADE_TEAM_MEMBER_INVITED);
export const teamMemberAccepted = ofTeam('teamMemberAccepted', E.PREMADE_TEAM_MEMBER_ACCEPTED);
export const teamMemberRejected = ofTeam('teamMemberRejected', E.PREMADE_TEAM_MEMBER_REJECTED);
export const teamMemberQuit = ofTeam('teamMemberQuit', E.PREMADE_TEAM_MEMBER_QUIT);
export const teamMemberKicked = ofTeam('teamMemberKicked', E.PREMADE_TEAM_MEMBER_KICKED);

export const userTeamCreated = ofUser('userTeamCreated', E.PREMADE_TEAM_CREATED);
export const userTeamUpdated = ofUser('userTeamUpdated', E.PREMADE_TEAM_UPDATED);
export const userTeamDisbanded = ofUser('userTeamDisbanded', E.PREMADE_TEAM_DISBANDED);
export const userTeamMemberInvited = ofUser('userTeamMemberInvited', E.PREMADE_TEAM_MEMBER_INVITED);
export const userTeamMemberQuit = ofUser('userTeamMemberQuit', E.PREMADE_TEAM_MEMBER_QUIT);
export const userTeamMemberKicked = ofUser('userTeamMemberKicked', E.PREMADE_TEAM_MEMBER_KICKED);
