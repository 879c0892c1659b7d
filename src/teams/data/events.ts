/*
 * Defines the socket actions for team events, from which `hooks.ts` builds hooks. Two factories
 * share the `teams_next` domain and differ in the channel: one derives it from a `teamId`, the
 * other from a `userId`. Some events exist in both forms, and the `user` prefix keeps their action
 * names apart.
 */
import {makeChannelId} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

const TEAM_EVENTS = SocketEvents.PREMADE_TEAMS;
/** Returns the name of a team's channel, such as "premade_team_123". */
const makeTeamChannelId = makeChannelIdMaker('premade_team', undefined, '_');

/** Creates the actions for an event about the team that is currently shown. */
const createTeamEvent = (name: string, event: string) =>
  createSocketAction('teams_next', name, ({teamId}: {teamId: string}) => ({
    channel: makeTeamChannelId(teamId),
    event,
  }));
/** Creates the actions for an event about any of the user's teams. */
const createUserTeamEvent = (name: string, event: string) =>
  createSocketAction('teams_next', name, ({userId}: {userId: string}) => ({
    channel: makeChannelId(userId),
    event,
  }));

/**
 * The first argument names the action, the second is the event to match on the channel.
 */
export const teamUpdated = createTeamEvent('teamUpdated', TEAM_EVENTS.PREMADE_TEAM_UPDATED);
export const teamRolesUpdated = createTeamEvent(
  'teamRolesUpdated',
  TEAM_EVENTS.PREMADE_TEAM_ROLES_UPDATED,
);
export const teamDisbanded = createTeamEvent('teamDisbanded', TEAM_EVENTS.PREMADE_TEAM_DISBANDED);
export const teamMemberInvited = createTeamEvent(
  'teamMemberInvited',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_INVITED,
);
/**
 * Like `teamRolesUpdated` and `teamMemberRejected`, this event has no counterpart on the user's
 * channel below.
 */
export const teamMemberAccepted = createTeamEvent(
  'teamMemberAccepted',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_ACCEPTED,
);
export const teamMemberRejected = createTeamEvent(
  'teamMemberRejected',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_REJECTED,
);
/**
 * Quitting and being kicked are separate events, so code that tracks departures has to handle
 * both.
 */
export const teamMemberQuit = createTeamEvent(
  'teamMemberQuit',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_QUIT,
);
export const teamMemberKicked = createTeamEvent(
  'teamMemberKicked',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_KICKED,
);

/**
 * Exists only for the user's channel. A team's channel name contains the team's id, which a
 * listener can't know before the team exists.
 */
export const userTeamCreated = createUserTeamEvent(
  'userTeamCreated',
  TEAM_EVENTS.PREMADE_TEAM_CREATED,
);
/**
 * Matches the same event as `teamUpdated`, but on the channel of the user, so the caller needs no
 * team id.
 */
export const userTeamUpdated = createUserTeamEvent(
  'userTeamUpdated',
  TEAM_EVENTS.PREMADE_TEAM_UPDATED,
);
export const userTeamDisbanded = createUserTeamEvent(
  'userTeamDisbanded',
  TEAM_EVENTS.PREMADE_TEAM_DISBANDED,
);
export const userTeamMemberInvited = createUserTeamEvent(
  'userTeamMemberInvited',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_INVITED,
);
export const userTeamMemberQuit = createUserTeamEvent(
  'userTeamMemberQuit',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_QUIT,
);
export const userTeamMemberKicked = createUserTeamEvent(
  'userTeamMemberKicked',
  TEAM_EVENTS.PREMADE_TEAM_MEMBER_KICKED,
);
