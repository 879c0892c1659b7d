import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {HubJoinPermission, type WithHubId} from './types';

export const selectHub = makeEntitySelector('hubs', 'hubId');

const field = makeRecordPropSelector(selectHub);

export const selectHubOrganizerId = field('organizerGuid');
export const selectHubOrganizerName = field('organizerName');
export const selectHubRoles = field('roles');
export const selectHubDescription = field('description');
export const selectHubCoverImage = field('coverImage');
export const selectHubBackgroundImage = field('backgroundImage');
export const selectHubAvatarImage = field('avatar');
export const selectHubName = field('name');
export const selectHubGame = field('game');
export const selectHubRegion = field('region');
export const selectHubMinSkillLevel = field('minSkillLevel');
export const selectHubMaxSkillLevel = field('maxSkillLevel');
export const selectHubRulesId = field('rulesGuid');

export const selectHubIsInviteOnly = (state: RootState, args: WithHubId) =>
  selectHub(state, args)?.joinPermissions === HubJoinPermission.InvitedOnly;
export const selectHubApplicationEnabled = (state: RootState, args: WithHubId) =>
  selectHub(state, args)?.applicationConfiguration?.applicationsEnabled;
