/*
 * Visits the screens for creating, editing and viewing teams, and for inviting players. The three
 * visits to the team screen differ in what the demo player finds there: a team to invite players
 * to, an invitation to accept, and a team where just a member's name is expected.
 */
import {getPlayerId, TEAMS} from '#sandbox/world/story';
import type {Visits} from '../visit';

const teamId = TEAMS.fiveAlive.id;

export const visits: Visits = {
  CreateTeam: {shows: 'Select a game'},
  EditTeam: {params: () => ({teamId}), shows: 'Cover'},
  InvitePlayers: {params: () => ({teamId}), shows: 'northwind'},
  InviteToTeam: {params: () => ({userId: getPlayerId('northwind')}), shows: 'Five Alive'},
  Team: [
    {
      params: () => ({id: teamId}),
      shows: 'Invite players',
      presses: [['More: Jun', 'Promote to leader']],
    },
    {params: () => ({id: TEAMS.paperTigers.id}), shows: 'Accept invitation'},
    {params: () => ({id: TEAMS.duskPatrol.id}), shows: 'dusklight'},
  ],
  Teams: {shows: 'Kindling'},
};
