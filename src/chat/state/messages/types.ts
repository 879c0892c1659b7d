import type {WithChannelId} from '../ids';
import type {MessageType} from '../namespaces';

/** Text with XML escapes. Unescape the text before you display, cut, measure or search it. */
export type EscapedText = string;

/** A mention in a message. The offsets count UTF-16 code units in the unescaped text. */
export interface Reference {
  begin: number;
  end: number;
  uri: string;
  /** A user id, "here" or "everyone". */
  mention?: string;
}

export const EventMessageTypes = {JOIN: 'join', SUBSCRIPTION: 'subscription'} as const;

interface MessageFields extends WithChannelId {
  id: string;
  from: string;
  /** The id of the room, or of the user who receives the message. */
  to: string;
  /** A time in ISO 8601 format. */
  timestamp: string;
  references?: Reference[] | null;
  isEdited?: boolean;
}

/** A message that the server has stored. Its id comes from the server's archive. */
export interface Message extends MessageFields {
  body: EscapedText;
  /** The id that the sender's device has chosen. The device uses it to find its local copy. */
  clientId?: string;
  upload?: {src?: string; id?: string; sensitive?: string};
  /** Contains product ids. In this message, the emoji of these products are shown as plain text. */
  emojiBlacklist?: string[];
  eventType?: (typeof EventMessageTypes)[keyof typeof EventMessageTypes];
  /** The users who joined the room, if this message announces new members. */
  userIds?: string[];
  /** The product that a user subscribed to, if this message announces a subscription. */
  productId?: string;
  period?: string | number;
  gifterId?: string;
}

/** A message that this device sends. Its id was generated on this device. */
export interface OutgoingMessage extends MessageFields {
  /** The text as the user typed it, without XML escapes. */
  body: string;
  uploadId?: string;
  /** The local URI of the picture, needed until the server has stored the message. */
  previewUri?: string;
  /**
   * The id of the channel's newest message when this message was first sent. The server's copy of
   * this message must be newer.
   */
  after?: string;
}

export interface LocalMessage extends OutgoingMessage {
  status: 'sending' | 'failed';
}

/** A one-to-one message that waits for its confirmation. Here, `to` is an XMPP address. */
export interface SendRequest extends OutgoingMessage {
  type: MessageType;
  /** The receiver's user id, which is the first part of the address in `to`. */
  messageTo: string;
  /** The room from which the user sends this one-to-one message. */
  context?: string;
}

export type MessageEdit = Pick<Message, 'id' | 'body' | 'emojiBlacklist'> & Partial<WithChannelId>;

export const MentionType = {
  USER: 'USER',
  EVERYONE: 'EVERYONE',
  HERE: 'HERE',
  ROLE: 'ROLE',
} as const;
export type MentionType = keyof typeof MentionType;

/** A notice from the server that the user was mentioned in a room. */
export interface Mention extends WithChannelId {
  body?: EscapedText;
  references: {guid?: string; type: MentionType}[];
  from?: string;
}

/** The ids of the users who reacted to a message, by emoji id. */
export type Reactions = Record<string, string[]>;
