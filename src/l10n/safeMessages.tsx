import type {ElementType, ReactElement, ReactNode} from 'react';
import {FormattedMessage, type IntlShape, type PrimitiveType, useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {type Message, sharedMessages} from './sharedMessages';

// The functions in this file look up message keys from the server, so they also accept unknown
// keys.

type Messages = Readonly<Record<string, Message>>;
type RenderTag = (content: ReactNode[]) => ReactNode;

export type PlainValues = Record<string, PrimitiveType>;
/** Values for the placeholders of a text, and functions that render its tags. */
export type Values = Record<string, PrimitiveType | ReactNode | RenderTag>;

interface Lookup<V> {
  id: string | null | undefined;
  values?: V;
  /** Where to look up the key. The default is `sharedMessages`. */
  messages?: Messages;
  fallback?: string;
}

const getReadableKey = (id: string) => id.replace('packages.intl.', '');

/** Finds the text for a key. A missing text is logged and doesn't throw an error. */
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

/** Returns a version of `translateSafeMessage` that uses the app's current language. */
export function useTranslateSafeMessage(): Translate {
  const intl = useIntl();
  return ((lookup: Lookup<PlainValues>) => translateSafeMessage({intl, ...lookup})) as Translate;
}

interface Props extends Lookup<Values> {
  tagName?: ElementType;
  /** Renders something around the text. Not called if the text is missing. */
  children?: (message: ReactElement) => ReactNode;
}

/**
 * Shows the text for a key. Must be inside a `Text`, because missing texts become plain strings.
 */
export function SafeFormattedMessage({children, tagName, ...lookup}: Props) {
  const message = findMessage(lookup.id, lookup.messages);
  if (!message) return children ? null : getFallbackText(lookup);
  const view = <FormattedMessage {...message} values={lookup.values} tagName={tagName} />;
  return children ? children(view) : view;
}
