/*
 * Works out a user's role in a team and turns it into the actions that the menus offer.
 * getTeamRole reads the role from the team, getManagementRole hides it for temporary teams, and
 * the choose functions map it to lists whose order the menus keep.
 */
import {type TeamRecord, TeamStatus} from '#/teams/data/types';

export type MemberAction =
  'promote_to_leader' | 'promote_to_officer' | 'demote_to_member' | 'remove_player';
export type TeamAction = 'leave_team' | 'edit_team' | 'delete_team';

export function getTeamRole(team: TeamRecord | undefined, userId?: string) {
  if (!team || !userId) return undefined;
  // This has to come first, because a leader can also be listed in `officers`.
  if (team.leader === userId) return 'leader';
  // Check the members too, because `officers` can still contain a player who was removed from the
  // team.
  if (team.officers?.includes(userId) && team.members_ids?.includes(userId) !== false)
    return 'officer';
  // A plain member gets undefined, just like a stranger, so callers can't tell the two apart.
  return team.pending_members_ids?.includes(userId) ? 'pending' : undefined;
}

/** Returns undefined for a temporary team, because it is managed on its tournament's page. */
export const getManagementRole = (team: TeamRecord | undefined, userId?: string) =>
  team?.status === TeamStatus.Temporary ? undefined : getTeamRole(team, userId);

export function chooseTeamActions(team: TeamRecord, viewerId?: string): TeamAction[] {
  const managementRole = getManagementRole(team, viewerId);
  if (managementRole === 'leader') return ['leave_team', 'edit_team', 'delete_team'];
  return managementRole === 'officer' ? ['leave_team'] : [];
}

export function chooseMemberActions(
  team: TeamRecord,
  viewerId: string | undefined,
  memberId: string,
): MemberAction[] {
  const managementRole = getManagementRole(team, viewerId);
  // The target's role ignores the temporary status. The list is still empty in a temporary team,
  // because the viewer has no management role there.
  const memberRole = getTeamRole(team, memberId);
  if (memberId === viewerId || memberRole === 'leader') return [];
  if (managementRole === 'officer') return ['remove_player'];
  if (managementRole !== 'leader') return [];
  // A pending player gets the same list as a plain member, with 'promote_to_officer' in the
  // middle.
  return [
    'promote_to_leader',
    memberRole === 'officer' ? 'demote_to_member' : 'promote_to_officer',
    'remove_player',
  ];
}
