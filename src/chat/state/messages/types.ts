import type {WithChannelId} from '../ids';
import type {MessageType} from '../namespaces';

/** Text with its XML escapes kept. Unescape it before it is shown, cut, measured or searched. */
export type EscapedText = string;

/** A mention. The offsets count UTF-16 units of the text as it was typed. */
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
  /** The room, or the user who receives it. */
  to: string;
  /** ISO 8601. */
  timestamp: string;
  references?: Reference[] | null;
  isEdited?: boolean;
}

/** A message that the server has, under the id of its archive. */
export interface Message extends MessageFields {
  body: EscapedText;
  /** The id that its sender gave it, by which the sender's local copy is known to have arrived. */
  clientId?: string;
  upload?: {src?: string; id?: string; sensitive?: string};
  /** Products whose premium emoji this message shows as plain text. */
  emojiBlacklist?: string[];
  eventType?: (typeof EventMessageTypes)[keyof typeof EventMessageTypes];
  /** Who has joined. */
  userIds?: string[];
  /** What was subscribed to. */
  productId?: string;
  period?: string | number;
  gifterId?: string;
}

/** A message on its way out, under an id of this device. */
export interface OutgoingMessage extends MessageFields {
  /** As it was typed, without escapes. */
  body: string;
  uploadId?: string;
  /** The picture on this device, to show until the server has the message. */
  previewUri?: string;
  /** The channel's newest message when this was first sent: no earlier one can be this. */
  after?: string;
}

export interface LocalMessage extends OutgoingMessage {
  status: 'sending' | 'failed';
}

/** A one-to-one message that waits for its confirmation. Here `to` is the whole address. */
export interface SendRequest extends OutgoingMessage {
  type: MessageType;
  /** The node of `to`. */
  messageTo: string;
  /** The room from which it is sent. */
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

/** The server's notice that the user was mentioned in a room. */
export interface Mention extends WithChannelId {
  body?: EscapedText;
  references: {guid?: string; type: MentionType}[];
  from?: string;
}

/** User ids by emoji id. */
export type Reactions = Record<string, string[]>;
