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

const NONE: readonly string[] = [];
const MENTIONS = [chatPermissions.CHAT_MNT_HERE, chatPermissions.CHAT_MNT_EVERYONE];
const AMONG_FRIENDS = [...MENTIONS, chatPermissions.CHAT_USE_EMBEDS];

/** What everybody may do in the channels that have no roles. */
const FIXED: Partial<Record<ChannelType, readonly string[]>> = {
  USER: [chatPermissions.CHAT_USE_EMBEDS],
  MATCH_ROOM: MENTIONS,
  MATCH_TEAM: MENTIONS,
  PARTY: AMONG_FRIENDS,
  TEAM: AMONG_FRIENDS,
  LOBBY: AMONG_FRIENDS,
};

export const selectMemberPermissions = createSelector(
  [selectMemberRoles, selectRoles],
  (roleIds, roles): readonly string[] =>
    roleIds?.flatMap(roleId => roles[roleId]?.permissions ?? []) ?? NONE,
);

export function selectUserChannelPermissions(state: RootState, props: WithChannelId & WithUserId) {
  const type = selectChannelType(state, props);
  return isChannelTypeIn(HAVE_ROLES, type)
    ? selectMemberPermissions(state, {memberId: makeMemberRecordId(props)})
    : ((type && FIXED[type]) ?? NONE);
}

export const selectHasPermission = (
  state: RootState,
  props: WithChannelId & WithUserId & {permission: string},
): boolean => selectUserChannelPermissions(state, props).includes(props.permission);

/** Whether a member's roles grant each of these, in their order. */
export const makeSelectHasChannelPermissions = (asked: readonly string[]) =>
  createStableSelector([selectMemberPermissions], held => asked.map(name => held.includes(name)));
