import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getChatDomain} from '#/chat/state/addressing/jids';
import {isFromRoom, isOwnAccountOrServer} from '#/chat/state/addressing/senders';
import type {ChatThunk} from '#/chat/state/services';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {getChildTexts, type Stanza, type XmlElement} from '../xml';

/** Converters read the store and never write it. */
export interface ConverterContext {
  getState: () => RootState;
}

/** What a stanza comes to. The connection dispatches it. */
export type StanzaResult = UnknownAction | ChatThunk<unknown> | null;

/** One row of a converter's table, of which the first that fits decides. */
export interface ConverterRule<Result = StanzaResult> {
  type: string;
  test: (stanza: Stanza, context: ConverterContext) => unknown;
  /** Without one the stanza is known, and changes nothing. */
  convert?: (stanza: Stanza, context: ConverterContext) => Result;
}

/** Names and converts the stanzas of one kind by a table; it takes no others. */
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

/** Anybody can send any stanza. It counts only from those who may say such a thing. */
export const acceptOnlyFrom =
  (
    isAllowedSender: (from: string | undefined, userId: string | undefined) => boolean,
    convert: NonNullable<ConverterRule['convert']>,
  ): ConverterRule['convert'] =>
  (stanza, context) =>
    isAllowedSender(stanza.asJson._from, getCurrentUserId(context))
      ? convert(stanza, context)
      : null;

/** The node of an address that has to be there: a stanza without it can't be placed. */
export function getJidNode(jid: string | undefined): string {
  const node = jid?.split('@', 1)[0];
  if (!node) throw new Error('A stanza lacks an address');
  return node;
}

/** A player of this platform, and not a namesake on another server or in a room. */
export const isPlayerJid = (jid: string | undefined): boolean =>
  jid?.split('/')[0]?.split('@')[1] === getChatDomain();

/** The server may speak in a player's name; what a device sends always bears its resource. */
export const isFromServer = (from: string | undefined, userId: string | undefined): boolean =>
  isOwnAccountOrServer(from, userId) || (isPlayerJid(from) && !from?.includes('/'));

/**
 * A device, an occupant of a room or another server. Whatever stands in such a stanza, a person may
 * have put it there: no error of the server's, and no fault that every phone in the room reports.
 */
export const isFromPerson = ({asJson: {_from}}: Stanza, context: ConverterContext): boolean =>
  !isFromServer(_from, getCurrentUserId(context)) && !isFromRoom(_from);

/** The JSON text of each `data` child. */
export const getDataTexts = (parent: XmlElement | undefined): string[] =>
  getChildTexts(parent, 'data').filter(Boolean).map(xmlUnescape);

/** The parser's own error would quote the text, and errors are reported. */
export function parseJson(text: string): Record<string, unknown> {
  try {
    return {...JSON.parse(text)};
  } catch {
    throw new Error(`A stanza's data is no JSON: ${text.length} characters`);
  }
}

/** All `data` children as one record; later keys win. */
export const parseDataFragment = (parent: XmlElement | undefined): Record<string, unknown> =>
  Object.fromEntries(getDataTexts(parent).flatMap(text => Object.entries(parseJson(text))));
