export interface WithChannelId {
  channelId: string;
}

export interface WithUserId {
  userId: string;
}

export interface WithMessageId {
  messageId: string;
}

/** The id of what belongs to one channel: a member, a role, a group, an input. */
export const makeChannelScopedId = (channelId: string, key: string): string =>
  `${channelId}_${key}`;

/** Keys a user's membership, presence, mute and typing in a channel. */
export const makeMemberRecordId = ({channelId, userId}: WithChannelId & WithUserId): string =>
  makeChannelScopedId(channelId, userId);

/** The role that everybody in a room has. */
export const MEMBER = 'member';

export const makeMemberChannelRoleId = (channelId: string): string =>
  makeChannelScopedId(channelId, MEMBER);
