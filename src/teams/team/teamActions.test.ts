import type {TeamRecord} from '#/teams/data/types';
import {chooseMemberActions, chooseTeamActions} from './teamActions';

const team: TeamRecord = {
  guid: 't',
  name: 'T',
  leader: 'leader',
  officers: ['leader', 'officer', 'deputy'],
  pending_members_ids: ['invited'],
};

test.each([
  ['leader', 'leader', []],
  ['leader', 'officer', ['promote_to_leader', 'demote_to_member', 'remove_player']],
  ['leader', 'invited', ['promote_to_leader', 'promote_to_officer', 'remove_player']],
  ['officer', 'leader', []],
  ['officer', 'officer', []],
  ['officer', 'deputy', ['remove_player']],
  ['member', 'invited', []],
  ['invited', 'member', []],
])('what the %s may do with the %s', (viewer, member, actions) => {
  expect(chooseMemberActions(team, viewer, member)).toEqual(actions);
});

test.each([
  ['leader', ['leave_team', 'edit_team', 'delete_team']],
  ['officer', ['leave_team']],
  ['member', []],
])('what the %s may do with the team', (viewer, actions) => {
  expect(chooseTeamActions(team, viewer)).toEqual(actions);
});

test('an officer who has been thrown out has no power left', () => {
  expect(chooseTeamActions({...team, members_ids: ['leader']}, 'officer')).toEqual([]);
});

test('nobody manages a temporary team', () => {
  const temporary: TeamRecord = {...team, status: 'TEMPORARY'};
  expect(chooseTeamActions(temporary, 'leader')).toEqual([]);
  expect(chooseMemberActions(temporary, 'leader', 'member')).toEqual([]);
});
