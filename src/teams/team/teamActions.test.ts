/*
 * Checks which actions each kind of viewer gets for a team and for its members, including a
 * removed officer and a temporary team.
 */
import type {TeamRecord} from '#/teams/data/types';
import {chooseMemberActions, chooseTeamActions} from './teamActions';

/**
 * The leader is in `officers` too, so the tests also cover that 'leader' wins. Without
 * `members_ids`, being listed in `officers` is enough.
 */
const team: TeamRecord = {
  guid: 't',
  name: 'T',
  leader: 'leader',
  officers: ['leader', 'officer', 'deputy'],
  pending_members_ids: ['invited'],
};

// Each row holds the viewer, the target and the expected actions in order. 'member' is in none of
// the team's lists, so it has no role.
test.each([
  ['leader', 'leader', []],
  ['leader', 'officer', ['promote_to_leader', 'demote_to_member', 'remove_player']],
  ['leader', 'invited', ['promote_to_leader', 'promote_to_officer', 'remove_player']],
  ['officer', 'leader', []],
  ['officer', 'officer', []],
  ['officer', 'deputy', ['remove_player']],
  ['member', 'invited', []],
  ['invited', 'member', []],
])('the actions of the %s for the %s are %j', (viewer, member, actions) => {
  expect(chooseMemberActions(team, viewer, member)).toEqual(actions);
});

test.each([
  ['leader', ['leave_team', 'edit_team', 'delete_team']],
  ['officer', ['leave_team']],
  ['member', []],
])('the actions of the %s for the team are %j', (viewer, actions) => {
  expect(chooseTeamActions(team, viewer)).toEqual(actions);
});

test('a removed officer has no actions', () => {
  // Here 'officer' is still in `officers` but not in `members_ids`, so no role is left.
  expect(chooseTeamActions({...team, members_ids: ['leader']}, 'officer')).toEqual([]);
});

test('nobody can manage a temporary team', () => {
  const temporary: TeamRecord = {...team, status: 'TEMPORARY'};
  expect(chooseTeamActions(temporary, 'leader')).toEqual([]);
  expect(chooseMemberActions(temporary, 'leader', 'member')).toEqual([]);
});
