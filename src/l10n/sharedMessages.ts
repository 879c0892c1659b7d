import type {TypedMessageDescriptor} from 'react-intl';
import {enMessages} from './catalogs';
import type {MessageArguments} from './generated/messageArguments';

const PREFIX = 'packages.intl.';

type KeyOf<Id> = Id extends `packages.intl.${infer Key}` ? Key : never;

/** The key of a text in the English catalog, without its prefix. */
export type MessageKey = KeyOf<keyof typeof enMessages>;

export interface Message {
  id: string;
  defaultMessage: string;
}

type ArgumentsOf<Key> = Key extends keyof MessageArguments
  ? MessageArguments[Key]
  : Record<never, never>;

type SharedMessages = {
  readonly [Key in MessageKey]: Message & TypedMessageDescriptor<ArgumentsOf<Key>>;
};

/** All texts of the app by key, with their English text and the ID of their translations. */
export const sharedMessages = Object.fromEntries(
  Object.entries(enMessages).map(([id, defaultMessage]) => [
    id.slice(PREFIX.length),
    {id, defaultMessage},
  ]),
) as unknown as SharedMessages;

export const isSharedMessagesKey = (value: unknown): value is MessageKey =>
  typeof value === 'string' && Object.hasOwn(sharedMessages, value);
