import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId} from '../ids';
import type {EscapedText} from '../messages/types';

/** What the chat list shows about a channel: unread counts and the latest message. */
export interface Counter extends WithChannelId {
  channelType: ChannelType;
  /** The time of the latest message. */
  lastSent?: string;
  /** The time up to which the user has read the channel. */
  lastSeen?: string;
  unreadMessages?: number;
  unreadMentions?: number;
  /** The beginning of the latest message. */
  preview?: EscapedText;
  preview_id?: string;
  /** The user id of the latest message's author. */
  preview_from?: string;
}

export type Counters = Record<string, Counter>;
