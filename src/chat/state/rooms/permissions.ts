/*
 * Works out which permissions a user has in a chat channel. Channel types in HAVE_ROLES take them
 * from the roles on the stored member record, and other types take them from a fixed table. Both
 * paths end in a list of permission names that the yes-or-no check searches, so a user with no
 * roles or a channel of unknown type simply gets false.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {type ChannelType, HAVE_ROLES, isChannelTypeIn} from '../addressing/channelTypes';
import {selectChannelType} from '../channels/selectors';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '../ids';
import {selectMemberRoles, selectRoles} from './selectors';

export const chatPermissions = {
  CHAT_USE_EMBEDS: 'chat_use_embeds',
  CHAT_MNT_EVERYONE: 'chat_mnt_everyone',
  CHAT_MNT_HERE: 'chat_mnt_here',
  CHAT_MSG_PIN: 'chat_msg_pin',
  CHAT_MSG_DELETE_ANY: 'chat_msg_delete_any',
  CAN_MUTE_USER: 'chat_use_mute',
  KICK_PLAYERS: 'kick_players',
} as const;

/**
 * Shared so that the empty result keeps the same reference between calls and memoized consumers
 * don't see a change.
 */
const NO_PERMISSIONS: readonly string[] = [];
const MENTION_PERMISSIONS = [chatPermissions.CHAT_MNT_HERE, chatPermissions.CHAT_MNT_EVERYONE];
const FRIENDS_PERMISSIONS = [...MENTION_PERMISSIONS, chatPermissions.CHAT_USE_EMBEDS];

/** The permissions that every user has in channels without roles. */
const PERMISSIONS_BY_TYPE: Partial<Record<ChannelType, readonly string[]>> = {
  USER: [chatPermissions.CHAT_USE_EMBEDS],
  MATCH_ROOM: MENTION_PERMISSIONS,
  MATCH_TEAM: MENTION_PERMISSIONS,
  PARTY: FRIENDS_PERMISSIONS,
  TEAM: FRIENDS_PERMISSIONS,
  LOBBY: FRIENDS_PERMISSIONS,
};

/**
 * Joins the permission lists of the member's roles. A role id without a loaded role adds nothing,
 * and a name granted by two roles appears twice, which doesn't matter for `includes`.
 */
export const selectMemberPermissions = createSelector(
  [selectMemberRoles, selectRoles],
  (roleIds, roles): readonly string[] =>
    roleIds?.flatMap(roleId => roles[roleId]?.permissions ?? []) ?? NO_PERMISSIONS,
);

export function selectUserChannelPermissions(state: RootState, props: WithChannelId & WithUserId) {
  const type = selectChannelType(state, props);
  // The table is consulted only for types without roles. An undefined type, or one without an
  // entry, falls through to the empty list.
  return isChannelTypeIn(HAVE_ROLES, type)
    ? selectMemberPermissions(state, {memberId: makeMemberRecordId(props)})
    : ((type && PERMISSIONS_BY_TYPE[type]) ?? NO_PERMISSIONS);
}

export const selectHasPermission = (
  state: RootState,
  props: WithChannelId & WithUserId & {permission: string},
): boolean => selectUserChannelPermissions(state, props).includes(props.permission);

/** For each given permission, selects whether one of the member's roles grants it. */
export const makeSelectHasChannelPermissions = (permissions: readonly string[]) =>
  createStableSelector([selectMemberPermissions], memberPermissions =>
    permissions.map(name => memberPermissions.includes(name)),
  );
