/*
 * Reads hubs and their fields from the store by `hubId`. `selectHub` finds the record, and the
 * other selectors build on it.
 */
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {HubJoinPermission, type WithHubId} from './types';

export const selectHub = makeEntitySelector('hubs', 'hubId');

/**
 * Creates a selector for one field of the hub that `selectHub` finds.
 */
const createHubFieldSelector = makeRecordPropSelector(selectHub);

export const selectHubOrganizerId = createHubFieldSelector('organizerGuid');
export const selectHubOrganizerName = createHubFieldSelector('organizerName');
export const selectHubRoles = createHubFieldSelector('roles');
export const selectHubDescription = createHubFieldSelector('description');
export const selectHubCoverImage = createHubFieldSelector('coverImage');
export const selectHubBackgroundImage = createHubFieldSelector('backgroundImage');
export const selectHubAvatarImage = createHubFieldSelector('avatar');
export const selectHubName = createHubFieldSelector('name');
export const selectHubGame = createHubFieldSelector('game');
export const selectHubRegion = createHubFieldSelector('region');
export const selectHubMinSkillLevel = createHubFieldSelector('minSkillLevel');
export const selectHubMaxSkillLevel = createHubFieldSelector('maxSkillLevel');
export const selectHubRulesId = createHubFieldSelector('rulesGuid');

/**
 * Returns false as well when the hub isn't loaded or has no `joinPermissions`, so false doesn't
 * prove that the hub is public.
 */
export const selectHubIsInviteOnly = (state: RootState, args: WithHubId) =>
  selectHub(state, args)?.joinPermissions === HubJoinPermission.InvitedOnly;
/**
 * Returns undefined, not false, when the hub isn't loaded or its `applicationConfiguration` is
 * null.
 */
export const selectHubApplicationEnabled = (state: RootState, args: WithHubId) =>
  selectHub(state, args)?.applicationConfiguration?.applicationsEnabled;
