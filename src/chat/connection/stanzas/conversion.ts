import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getChatDomain} from '#/chat/state/addressing/jids';
import {isFromRoom, isOwnAccountOrServer} from '#/chat/state/addressing/senders';
import type {ChatThunk} from '#/chat/state/services';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {getChildTexts, type Stanza, type XmlElement} from '../xml';

/**
 * Converters turn stanzas (XMPP's messages, presences and requests) into actions. They can read the
 * store, but don't dispatch the actions themselves.
 */
export interface ConverterContext {
  getState: () => RootState;
}

/** The action or thunk to dispatch for a stanza, or null if the stanza has no effect. */
export type StanzaResult = UnknownAction | ChatThunk<unknown> | null;

/** Handles one type of stanza. A converter applies the first rule whose `test` passes. */
export interface ConverterRule<Result = StanzaResult> {
  type: string;
  test: (stanza: Stanza, context: ConverterContext) => unknown;
  /** Undefined if stanzas of this type are ignored. */
  convert?: (stanza: Stanza, context: ConverterContext) => Result;
}

/**
 * Creates two functions for one kind of stanza. `nodeName` is "message", "presence" or "iq".
 * `converter` returns the action for a stanza, and `typeIdentifier` the type of the matching rule.
 */
export function makeConverter<Result>(
  nodeName: string,
  rules: ConverterRule<Result>[],
  reportUnidentified: (stanza: Stanza) => void,
) {
  function findRule(stanza: Stanza, context: ConverterContext): ConverterRule<Result> | undefined {
    if (stanza.nodeName !== nodeName) return undefined;
    const rule = rules.find(({test}) => test(stanza, context));
    if (!rule) reportUnidentified(stanza);
    return rule;
  }
  return {
    typeIdentifier: (stanza: Stanza, context: ConverterContext) => findRule(stanza, context)?.type,
    converter(stanza: Stanza, context: ConverterContext): Result | null {
      try {
        return findRule(stanza, context)?.convert?.(stanza, context) ?? null;
      } catch (error) {
        // Players can send invalid stanzas, so only stanzas from the server or a room are reported
        // as errors.
        if (!isFromUntrustedSender(stanza, context)) throw error;
        logger.warn(error);
        return null;
      }
    },
  };
}

export const getCurrentUserId = ({getState}: ConverterContext) => selectCurrentUserId(getState());

/**
 * Restricts a converter to stanzas from allowed senders, because any user can send any type of
 * stanza.
 */
export const acceptOnlyFrom =
  (
    isAllowedSender: (from: string | undefined, userId: string | undefined) => boolean,
    convert: NonNullable<ConverterRule['convert']>,
  ): ConverterRule['convert'] =>
  (stanza, context) =>
    isAllowedSender(stanza.asJson._from, getCurrentUserId(context))
      ? convert(stanza, context)
      : null;

/**
 * Returns the part of a JID (an XMPP address) before the "@". Throws if this part is missing,
 * because the stanza is then unusable.
 */
export function getJidNode(jid: string | undefined): string {
  const node = jid?.split('@', 1)[0];
  if (!node) throw new Error('The stanza has no JID');
  return node;
}

/**
 * Whether a JID (XMPP address) belongs to a player. Returns false for users of other servers, and
 * for addresses inside a room such as `room@domain/user`.
 */
export const isPlayerJid = (jid: string | undefined): boolean =>
  jid?.split('/')[0]?.split('@')[1] === getChatDomain();

/**
 * Whether the server or the player's own account sent the stanza. Includes stanzas that the server
 * sends in the name of another player. Their sender is "user@domain" instead of
 * "user@domain/device".
 */
export const isFromServer = (from: string | undefined, userId: string | undefined): boolean =>
  isOwnAccountOrServer(from, userId) || (isPlayerJid(from) && !from?.includes('/'));

/**
 * Whether another player, a member of a room or another server sent the stanza. Such a stanza can
 * be forged or invalid, so it must not count as a server error. Invalid content must not be logged
 * as an error either, because every phone in the room would report it.
 */
export const isFromUntrustedSender = (
  {asJson: {_from}}: Stanza,
  context: ConverterContext,
): boolean => !isFromServer(_from, getCurrentUserId(context)) && !isFromRoom(_from);

/** Returns the JSON text of each `data` child. */
export const getDataTexts = (parent: XmlElement | undefined): string[] =>
  getChildTexts(parent, 'data').filter(Boolean).map(xmlUnescape);

/**
 * Parses a JSON object. The error of `JSON.parse` is replaced, because it would reveal private text
 * in the log.
 */
export function parseJson(text: string): Record<string, unknown> {
  try {
    return {...JSON.parse(text)};
  } catch {
    throw new Error(`The stanza contains invalid JSON with ${text.length} characters`);
  }
}

/** Merges the JSON objects of all `data` children. Later keys overwrite earlier ones. */
export const parseDataFragment = (parent: XmlElement | undefined): Record<string, unknown> =>
  Object.fromEntries(getDataTexts(parent).flatMap(text => Object.entries(parseJson(text))));
