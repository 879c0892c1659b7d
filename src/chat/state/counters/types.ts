import type {ChannelType} from '../addressing/channelTypes';
import type {WithChannelId} from '../ids';
import type {EscapedText} from '../messages/types';

/** What the chat list shows of a channel. */
export interface Counter extends WithChannelId {
  channelType: ChannelType;
  /** The time of the last message, and the time up to which the user has read. */
  lastSent?: string;
  lastSeen?: string;
  unreadMessages?: number;
  unreadMentions?: number;
  /** The beginning of the last message, its id and its author. */
  preview?: EscapedText;
  preview_id?: string;
  preview_from?: string;
}

export type Counters = Record<string, Counter>;
