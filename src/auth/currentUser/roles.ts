/*
 * Reads the signed-in user's roles and tags from the session and answers questions about them. The
 * checks for a specific role pass through `selectCurrentUserHasRole`, which gives `false` without
 * a session, while `selectHasPermission` keeps that case apart as `undefined`.
 */
import type {RootState} from '#/app/rootReducer';
import {type Permission, UserRole} from '../session/types';

export const selectCurrentUserRoles = (state: RootState) => state.session?.roles;

/** Whether the user has the given role, or at least one of the given roles. */
export const selectCurrentUserHasRole = (
  state: RootState,
  roles: string | readonly string[],
): boolean => [roles].flat().some(role => selectCurrentUserRoles(state)?.includes(role));

export const selectIsZelvanAdmin = (state: RootState) =>
  selectCurrentUserHasRole(state, UserRole.Admin);
export const selectIsZelvanAdminOrGameAdmin = (state: RootState) =>
  selectCurrentUserHasRole(state, [UserRole.Admin, UserRole.GameAdmin]);
export const selectHasFullOrganizerAccess = (state: RootState) =>
  selectCurrentUserHasRole(state, UserRole.Organizers);
export const selectCurrentUserHasLeaderboardPermission = (state: RootState) =>
  selectCurrentUserHasRole(state, UserRole.Leaderboards);
export const selectCurrentUserHasMatchmakingPermission = (state: RootState) =>
  selectCurrentUserHasRole(state, UserRole.MatchmakingAdmin);
export const selectCurrentUserHasCampaignPermission = (state: RootState) =>
  selectCurrentUserHasRole(state, UserRole.CampaignAdmin);

/**
 * Whether `roles` contains any of the permissions. The server lists roles and permissions together.
 */
export const rolesMatchPermission = (
  roles: readonly string[],
  permissions: readonly Permission[],
): boolean => permissions.some(permission => roles.includes(permission));

/**
 * Returns `undefined` while the roles are unknown, but `false` for an empty list, because an empty
 * array is truthy and reaches the match. For example, the roles gameadmin and imageadmin with the
 * permissions imageadmin and watchops give `true`, since one match is enough.
 */
export function selectHasPermission(state: RootState, permissions: readonly Permission[]) {
  const roles = selectCurrentUserRoles(state);
  return roles && rolesMatchPermission(roles, permissions);
}

export const selectCurrentUserTags = (state: RootState) => state.session?.tags;
/**
 * The tag must match exactly. Without a session or tags, the answer is `false`.
 */
export const selectCurrentUserHasTag = (state: RootState, tag: string): boolean =>
  selectCurrentUserTags(state)?.includes(tag) ?? false;
