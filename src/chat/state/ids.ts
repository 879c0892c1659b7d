export interface OfChannel {
  channelId: string;
}

export interface OfUser {
  userId: string;
}

export interface OfMessage {
  messageId: string;
}

/** The id of what belongs to one channel: a member, a role, a group, an input. */
export const idInChannel = (channelId: string, key: string): string => `${channelId}_${key}`;

/** Keys a user's membership, presence, mute and typing in a channel. */
export const makeMemberRecordId = ({channelId, userId}: OfChannel & OfUser): string =>
  idInChannel(channelId, userId);

/** The role that everybody in a room has. */
export const MEMBER = 'member';

export const makeMemberChannelRoleId = (channelId: string): string =>
  idInChannel(channelId, MEMBER);
