import {parseStanza, type Stanza} from '../xml';
import type {ConverterContext, StanzaResult} from './conversion';
import * as iqs from './iqs';
import * as messages from './messages';
import * as presences from './presences';

type Result = StanzaResult | presences.BufferedPresence;

export const parseMessage = ({data}: {data: string}): Stanza | undefined => parseStanza(data);

/**
 * Returns the action for a stanza. Each converter handles one type of stanza, and returns null for
 * other types.
 */
export function matchMessageToAction(
  stanza: Stanza,
  getState: ConverterContext['getState'],
): Result {
  const context = {getState};
  return (
    presences.converter(stanza, context) ??
    messages.converter(stanza, context) ??
    iqs.converter(stanza, context)
  );
}

/** Converts a frame to an action. Returns null if the frame is invalid or has no effect. */
export function rootConvertor(
  frame: {data: string},
  getState: ConverterContext['getState'],
): Result {
  const stanza = parseMessage(frame);
  return stanza ? matchMessageToAction(stanza, getState) : null;
}

export const isBufferedPresence = (result: Result): result is presences.BufferedPresence =>
  result !== null && 'stanza' in result;
