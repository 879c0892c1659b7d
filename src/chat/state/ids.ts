export interface WithChannelId {
  channelId: string;
}

export interface WithUserId {
  userId: string;
}

export interface WithMessageId {
  messageId: string;
}

/** Creates the id of a record that belongs to a channel, such as a member, role or input field. */
export const makeChannelScopedId = (channelId: string, key: string): string =>
  `${channelId}_${key}`;

/** Creates the key under which a user's membership, presence and mute in a channel are stored. */
export const makeMemberRecordId = ({channelId, userId}: WithChannelId & WithUserId): string =>
  makeChannelScopedId(channelId, userId);

/** The role that every member of a room has. */
export const MEMBER = 'member';

export const makeMemberChannelRoleId = (channelId: string): string =>
  makeChannelScopedId(channelId, MEMBER);
