/*
 * Derives what a viewer may do with a team and with its members. placeIn finds a user's place in
 * the team, powerIn drops that place for a temporary team, and the two choose functions turn the
 * results into ordered lists of actions.
 */
import {type TeamRecord, TeamStatus} from '#/teams/data/types';

export type MemberAction =
  'promote_to_leader' | 'promote_to_officer' | 'demote_to_member' | 'remove_player';
export type TeamAction = 'leave_team' | 'edit_team' | 'delete_team';

/**
 * The leader is checked first, so a leader who is also listed in `officers` is still 'leader'. If
 * `members_ids` is missing, the check gives undefined, which is not false, so the officer keeps
 * the place.
 */
export function placeIn(team: TeamRecord | undefined, userId?: string) {
  if (!team || !userId) return undefined;
  if (team.leader === userId) return 'leader';
  // Nobody takes from the officers who has been thrown out.
  if (team.officers?.includes(userId) && team.members_ids?.includes(userId) !== false)
    return 'officer';
  return team.pending_members_ids?.includes(userId) ? 'pending' : undefined;
}

/** A temporary team is managed in its tournament, not on its page. */
export const powerIn = (team: TeamRecord | undefined, userId?: string) =>
  team?.status === TeamStatus.Temporary ? undefined : placeIn(team, userId);

export function chooseTeamActions(team: TeamRecord, viewerId?: string): TeamAction[] {
  const power = powerIn(team, viewerId);
  if (power === 'leader') return ['leave_team', 'edit_team', 'delete_team'];
  return power === 'officer' ? ['leave_team'] : [];
}

export function chooseMemberActions(
  team: TeamRecord,
  viewerId: string | undefined,
  memberId: string,
): MemberAction[] {
  const power = powerIn(team, viewerId);
  const place = placeIn(team, memberId);
  // This has to come before the check for officers, or an officer could remove the leader.
  if (memberId === viewerId || place === 'leader') return [];
  if (power === 'officer') return ['remove_player'];
  if (power !== 'leader') return [];
  return [
    'promote_to_leader',
    place === 'officer' ? 'demote_to_member' : 'promote_to_officer',
    'remove_player',
  ];
}
