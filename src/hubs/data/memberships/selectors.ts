/*
 * Answers questions about a user's role and permissions in a hub from the stored membership. Each
 * selector builds on selectUserHubMembership, which finds the record by the combined hub and user
 * ID.
 */
import type {RootState} from '#/app/rootReducer';
import type {HubMemberRef} from '../hub/types';
import {HUB_OWNER, type HubPermissions} from './permissions';
import {generateHubMembershipId} from './requests';

type PartialMemberRef = Partial<HubMemberRef>;

/**
 * Either ID can still be unknown, and then no key is built and the result is undefined.
 */
export const selectUserHubMembership = (state: RootState, {hubId, userId}: PartialMemberRef) =>
  hubId && userId
    ? state.hubMemberships_next.entities[generateHubMembershipId(hubId, userId)]
    : undefined;

export const selectUserHubRoles = (state: RootState, member: PartialMemberRef) =>
  selectUserHubMembership(state, member)?.roles;

export const selectUserHubPermissions = (state: RootState, member: PartialMemberRef) =>
  selectUserHubMembership(state, member)?.permissions;

/**
 * Gives undefined, not false, if the membership or its roles are missing.
 */
export const selectIsUserHubOwner = (state: RootState, member: PartialMemberRef) =>
  selectUserHubRoles(state, member)?.includes(HUB_OWNER);

/**
 * Missing permissions count as not allowed, so the result is false until a membership is stored.
 */
export const selectHubUserCan = (
  state: RootState,
  args: PartialMemberRef & {permission: HubPermissions},
): boolean => selectUserHubPermissions(state, args)?.includes(args.permission) ?? false;

/**
 * An empty section gives false, because some() finds no match in it.
 */
export const selectAccessToHubSection = (
  state: RootState,
  {section, ...member}: PartialMemberRef & {section: readonly HubPermissions[]},
): boolean => section.some(permission => selectHubUserCan(state, {...member, permission}));
