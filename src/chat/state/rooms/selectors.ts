/*
 * Reads the room slices of the store: members, roles, metadata, presences, subscriptions,
 * invitations and opening phases. Most selectors are built by helpers from a slice name and the
 * name of the prop that holds the record id, and others build on those. Where a room has no entry
 * yet, the subscription level, the phase and the highest role fall back to a default, so callers
 * can ask before anything is loaded.
 */
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {
  makeRecordExistsSelector,
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordSelectorWithRecordKeyFunction,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';
import {selectIsGroupChat} from '../channels/selectors';
import {makeMemberChannelRoleId, makeMemberRecordId, type WithChannelId} from '../ids';
import {compareRanking} from './records';
import type {RoomPhase} from './roomOpenings';
import type {InviteStatus, Role, SubscriptionLevel} from './types';

export type WithMemberId = {memberId: string};

export const selectMembers = makeRecordsSelector('members');
export const selectMember = makeRecordSelector('members', 'memberId');
export const selectIsMember = makeRecordExistsSelector(selectMember);
export const selectMemberChannelId = makeRecordPropSelector(selectMember)('channelId');
export const selectMemberRoles = makeRecordPropSelector(selectMember)('roles');

/** Whether the user is a member of the channel. Always true for one-to-one chats. */
export const selectBelongsToChannel = (
  state: RootState,
  props: WithChannelId & WithMemberId,
): boolean => !selectIsGroupChat(state, props) || selectIsMember(state, props);

export const selectRoles = makeRecordsSelector('roles');
export const selectRole = makeRecordSelector('roles', 'roleId');
export const selectPermissions = makeRecordPropSelector(selectRole)('permissions');

/** Returns the highest of these roles that is visible in the chat, or else the default role. */
export function determineHighestRoleIdForMember(
  state: RootState,
  {channelId, memberRoles}: WithChannelId & {memberRoles: string[]},
): string {
  // The cast holds only because the filter below drops ids without a loaded role before the sort
  // asks for them.
  const getRole = (roleId: string) => selectRole(state, {roleId}) as Role;
  // `filter` returns a new array, so sorting it doesn't reorder the role ids in the store. With an
  // invisible role at ranking 1, "admin" at 10 and the default role at 1000, the result is
  // "admin".
  const [highest] = memberRoles
    .filter(roleId => selectRole(state, {roleId})?.visibleOnChat)
    .sort((a, b) => compareRanking(getRole(a), getRole(b)));
  // Reached when the member has no roles, or none that is both loaded and visible.
  return highest ?? makeMemberChannelRoleId(channelId);
}

/**
 * Takes the roles and the channel from the stored member record, and returns undefined if there is
 * none.
 */
export function selectHighestRankingRoleIdForMember(state: RootState, props: WithMemberId) {
  const member = selectMember(state, props);
  return member && determineHighestRoleIdForMember(state, {...member, memberRoles: member.roles});
}

export const selectMeta = makeRecordSelector('meta', 'channelId');
/**
 * The presence thunks use this to skip rooms whose metadata hasn't arrived.
 */
export const selectHasMeta = makeRecordExistsSelector(selectMeta);
export const selectMetaChannelGroups = makeRecordPropSelector(selectMeta)('channelGroups');
export const selectChannelGroup = makeRecordSelector('channelGroups', 'groupId');

export const selectChannelMemberIds = makeRecordSelector('channelMemberIds', 'channelId');
export const selectChannelUserIds = makeRecordSelector('channelUserIds', 'channelId');
export const selectChannelProductIds = makeRecordSelector('channelProductIds', 'channelId');

export const selectGroupChatInfos = makeRecordsSelector('groupChatInfos');
/**
 * Binds the record lookup once, so that each field selector only has to name its field.
 */
const createInfoFieldSelector = makeRecordPropSelector(
  makeRecordSelector('groupChatInfos', 'channelId'),
);
export const selectGroupChatInfoName = createInfoFieldSelector('name');
export const selectGroupChatInfoOrganizerId = createInfoFieldSelector('organizerId');

/**
 * The record key is computed from the props, so callers pass the channel and user ids instead of a
 * member id.
 */
export const selectGroupChatPresence = makeRecordSelectorWithRecordKeyFunction(
  'groupChatPresences',
  makeMemberRecordId,
);
export const selectIsPresent = makeRecordExistsSelector(selectGroupChatPresence);

export const selectSubscription = makeRecordSelector('subscriptions', 'channelId');
/**
 * The entry disappears when the user leaves the room or the connection is renewed, so NONE means
 * that the room must be joined before its level can be changed.
 */
export const selectSubscriptionLevel = (
  state: RootState,
  props: WithChannelId,
): SubscriptionLevel => selectSubscription(state, props) ?? 'NONE';

/**
 * A channel without an invitation matches no status, so both selectors below return false for it.
 */
export const selectIsInviteInStatus =
  (status: InviteStatus) =>
  (state: RootState, {channelId}: WithChannelId): boolean =>
    getOwn(state.chatInvites, channelId) === status;
export const selectIsPendingInvite = selectIsInviteInStatus('pending');
export const selectHasReceivedInvite = selectIsInviteInStatus('received');

/**
 * Rooms that were never opened have no entry, and a reconnect removes the entries of all rooms
 * that aren't loading. Both cases read as "closed".
 */
export const selectRoomPhase = (state: RootState, {channelId}: WithChannelId): RoomPhase =>
  getOwn(state.roomOpenings, channelId) ?? 'closed';
