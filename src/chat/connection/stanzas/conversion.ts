import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getChatDomain} from '#/chat/state/addressing/jids';
import {isFromRoom, isOwnAccountOrServer} from '#/chat/state/addressing/senders';
import type {ChatThunk} from '#/chat/state/services';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {getChildTexts, type Stanza, type XmlElement} from '../xml';

/** Converters can only read the store. They return actions instead of dispatching them. */
export interface ConverterContext {
  getState: () => RootState;
}

/** The action or thunk to dispatch for a stanza, or null if the stanza has no effect. */
export type StanzaResult = UnknownAction | ChatThunk<unknown> | null;

/** Handles one type of stanza. A converter applies the first rule whose `test` passes. */
export interface ConverterRule<Result = StanzaResult> {
  type: string;
  test: (stanza: Stanza, context: ConverterContext) => unknown;
  /** Undefined for types that are known but have no effect. */
  convert?: (stanza: Stanza, context: ConverterContext) => Result;
}

/** Creates a converter for all stanzas with this node name. Other stanzas are ignored. */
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
        if (!isFromPerson(stanza, context)) throw error;
        logger.warn(error);
        return null;
      }
    },
  };
}

export const getCurrentUserId = ({getState}: ConverterContext) => selectCurrentUserId(getState());

/** Ignores stanzas from other senders, because anyone can send any type of stanza. */
export const acceptOnlyFrom =
  (
    isAllowedSender: (from: string | undefined, userId: string | undefined) => boolean,
    convert: NonNullable<ConverterRule['convert']>,
  ): ConverterRule['convert'] =>
  (stanza, context) =>
    isAllowedSender(stanza.asJson._from, getCurrentUserId(context))
      ? convert(stanza, context)
      : null;

/** Returns the part of a JID before the "@". Throws without one, because the stanza is unusable. */
export function getJidNode(jid: string | undefined): string {
  const node = jid?.split('@', 1)[0];
  if (!node) throw new Error('The stanza has no JID');
  return node;
}

/** Whether the JID belongs to a player, not to another server's user or a room's occupant. */
export const isPlayerJid = (jid: string | undefined): boolean =>
  jid?.split('/')[0]?.split('@')[1] === getChatDomain();

/**
 * Whether a stanza comes from the server. The server also sends stanzas in a player's name, but
 * only the JIDs of devices contain a resource.
 */
export const isFromServer = (from: string | undefined, userId: string | undefined): boolean =>
  isOwnAccountOrServer(from, userId) || (isPlayerJid(from) && !from?.includes('/'));

/**
 * Whether a player's device, a room's occupant or another server sent the stanza. Its content can
 * be forged, so it must not count as a server error. Faults in it must not be logged as errors
 * either, because every phone in the room would report them.
 */
export const isFromPerson = ({asJson: {_from}}: Stanza, context: ConverterContext): boolean =>
  !isFromServer(_from, getCurrentUserId(context)) && !isFromRoom(_from);

/** Returns the JSON text of each `data` child. */
export const getDataTexts = (parent: XmlElement | undefined): string[] =>
  getChildTexts(parent, 'data').filter(Boolean).map(xmlUnescape);

/** Replaces the error of `JSON.parse`, because that would reveal private text in the log. */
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
