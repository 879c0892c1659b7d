import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsZelvanAdmin} from '#/auth/currentUser/roles';
import {selectIsGroupChat} from '#/chat/state/channels/selectors';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import {MentionUriRoomValue} from '#/chat/state/messages/mentions';
import type {Message} from '#/chat/state/messages/types';
import {chatPermissions, makeSelectHasChannelPermissions} from '#/chat/state/rooms/permissions';

function makeHolds(permission: string) {
  const select = makeSelectHasChannelPermissions([permission]);
  return (state: RootState, member: WithChannelId & WithUserId) =>
    select(state, {memberId: makeMemberRecordId(member)})[0] === true;
}

const mayUseEmbeds = makeHolds(chatPermissions.CHAT_USE_EMBEDS);
const mayDeleteAny = makeHolds(chatPermissions.CHAT_MSG_DELETE_ANY);

/** In a room it is the author's roles that allow a link its card. */
export const selectCanUseEmbeds = (state: RootState, {channelId, from}: Message): boolean =>
  !selectIsGroupChat(state, {channelId}) || mayUseEmbeds(state, {channelId, userId: from});

export function selectCanDeleteMessage(state: RootState, {channelId, from}: Message): boolean {
  const userId = selectCurrentUserId(state);
  if (!userId) return false;
  return (
    from === userId ||
    mayDeleteAny(state, {channelId, userId}) ||
    (selectIsGroupChat(state, {channelId}) && Boolean(selectIsZelvanAdmin(state)))
  );
}

export function selectIsCurrentUserMentioned(state: RootState, {references}: Message): boolean {
  const userId = selectCurrentUserId(state);
  const names = [userId, MentionUriRoomValue.here, MentionUriRoomValue.everyone];
  return Boolean(userId && references?.some(({mention}) => names.includes(mention)));
}
