import type {ElementType, ReactElement, ReactNode} from 'react';
import {FormattedMessage, type IntlShape, type PrimitiveType, useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {type Message, sharedMessages} from './sharedMessages';

// Keys that come from data: a server may send one that the app doesn't know.

type Messages = Readonly<Record<string, Message>>;
type RenderTag = (content: ReactNode[]) => ReactNode;

export type PlainValues = Record<string, PrimitiveType>;
/** What the placeholders of a text stand for, and how its tags look. */
export type Values = Record<string, PrimitiveType | ReactNode | RenderTag>;

interface Lookup<V> {
  id: string | null | undefined;
  values?: V;
  /** Where to look, if not among the shared messages. */
  messages?: Messages;
  fallback?: string;
}

const getReadableKey = (id: string) => id.replace('packages.intl.', '');

/** Finds the text of a key. A missing one is logged, never thrown. */
function findMessage(id: string | null | undefined, messages: Messages = sharedMessages) {
  if (!id) {
    logger.error('[react-intl] The message key id is not defined');
    return undefined;
  }
  const message = Object.hasOwn(messages, id) ? messages[id] : undefined;
  if (!message) logger.error(`No message found for id: ${id}`);
  return message;
}

const getFallbackText = ({id, fallback}: Lookup<unknown>) => fallback || getReadableKey(id ?? '');

export function translateSafeMessage(lookup: Lookup<PlainValues> & {intl: IntlShape}): string;
export function translateSafeMessage(lookup: Lookup<Values> & {intl: IntlShape}): ReactNode;
export function translateSafeMessage({intl, ...lookup}: Lookup<Values> & {intl: IntlShape}) {
  const message = findMessage(lookup.id, lookup.messages);
  return message ? intl.formatMessage(message, lookup.values) : getFallbackText(lookup);
}

interface Translate {
  (lookup: Lookup<PlainValues>): string;
  (lookup: Lookup<Values>): ReactNode;
}

/** `translateSafeMessage` in the language of the views. */
export function useTranslateSafeMessage(): Translate {
  const intl = useIntl();
  return ((lookup: Lookup<PlainValues>) => translateSafeMessage({intl, ...lookup})) as Translate;
}

interface Props extends Lookup<Values> {
  tagName?: ElementType;
  /** Draws around the text; isn't called when there is none. */
  children?: (message: ReactElement) => ReactNode;
}

/** The same as a view. Stands inside a text: what it shows for a missing key is bare. */
export function SafeFormattedMessage({children, tagName, ...lookup}: Props) {
  const message = findMessage(lookup.id, lookup.messages);
  if (!message) return children ? null : getFallbackText(lookup);
  const view = <FormattedMessage {...message} values={lookup.values} tagName={tagName} />;
  return children ? children(view) : view;
}
