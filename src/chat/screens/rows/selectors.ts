/*
 * Answers yes-or-no questions about one message from the store: whether its links get a preview,
 * whether the current user can delete it, and whether it mentions that user. The preview depends
 * on the permissions of the message's author, deletion on those of the current user. Without a
 * current user, deletion and mentions both yield false.
 */
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsZelvanAdmin} from '#/auth/currentUser/roles';
import {selectIsGroupChat} from '#/chat/state/channels/selectors';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import {MentionUriRoomValue} from '#/chat/state/messages/mentions';
import type {Message} from '#/chat/state/messages/types';
import {chatPermissions, makeSelectHasChannelPermissions} from '#/chat/state/rooms/permissions';

function createPermissionSelector(permission: string) {
  const selectPermissions = makeSelectHasChannelPermissions([permission]);
  // Index 0 is the answer for the single permission requested above. Anything but true, such as
  // undefined, counts as not granted.
  return (state: RootState, member: WithChannelId & WithUserId) =>
    selectPermissions(state, {memberId: makeMemberRecordId(member)})[0] === true;
}

const selectMemberCanUseEmbeds = createPermissionSelector(chatPermissions.CHAT_USE_EMBEDS);
const selectMemberCanDeleteAny = createPermissionSelector(chatPermissions.CHAT_MSG_DELETE_ANY);

/** Whether links in the message have a preview. In rooms, this depends on the author's roles. */
export const selectCanUseEmbeds = (state: RootState, {channelId, from}: Message): boolean =>
  !selectIsGroupChat(state, {channelId}) ||
  selectMemberCanUseEmbeds(state, {channelId, userId: from});

/**
 * Authors can delete their own messages in any channel, but being an admin counts only in group
 * chats.
 */
export function selectCanDeleteMessage(state: RootState, {channelId, from}: Message): boolean {
  const userId = selectCurrentUserId(state);
  if (!userId) return false;
  return (
    from === userId ||
    selectMemberCanDeleteAny(state, {channelId, userId}) ||
    (selectIsGroupChat(state, {channelId}) && Boolean(selectIsZelvanAdmin(state)))
  );
}

export function selectIsCurrentUserMentioned(state: RootState, {references}: Message): boolean {
  const userId = selectCurrentUserId(state);
  const mentions = [userId, MentionUriRoomValue.here, MentionUriRoomValue.everyone];
  // Without the check of userId, an undefined id in the list would match a reference whose mention
  // is undefined.
  return Boolean(userId && references?.some(({mention}) => mentions.includes(mention)));
}
