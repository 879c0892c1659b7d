/*
 * Prepares stanzas and failures for reporting: a stanza becomes JSON text without its private
 * texts, and error details become a complete chat error with a fresh id and the client's time.
 */
import {type ChatError, error} from '#/chat/state/errors';
import logger from '#/core/log/logger';
import {clientTimeNow} from '#/core/time/clock';
import {randomId} from '#/platform/random';

type Replacer = (key: string, value: unknown) => unknown;

/**
 * Returns an empty string for values that can't be serialized, such as circular structures.
 */
export function safeStringify(value: unknown, replacer?: Replacer): string {
  try {
    return JSON.stringify(value, replacer);
  } catch {
    logger.error(`Was unable to stringify ${value}`);
    return '';
  }
}

/**
 * A `body` of "hello" is logged as 5. A value that isn't a string counts the length of its own
 * JSON.
 */
const PRIVATE_TEXT_KEYS = new Set([
  'body',
  'subject',
  'status',
  'context',
  'data',
  '_preview',
  '__text',
]);

/**
 * Formats a stanza for the log. Private texts are replaced by their length, because an external
 * service receives the log.
 */
export const describeStanza = (stanza: unknown): string =>
  safeStringify(stanza, (key, value) =>
    PRIVATE_TEXT_KEYS.has(key)
      ? (typeof value === 'string' ? value : safeStringify(value)).length
      : value,
  );

type ChatErrorDetails = Pick<ChatError, 'errorType' | 'data' | 'message'>;

export const createChatError = (details: ChatErrorDetails): ChatError => ({
  errorId: randomId(),
  timestamp: clientTimeNow(),
  ...details,
});

export const reportError = (details: ChatErrorDetails) => error(createChatError(details));
