import {readStanza, type Stanza} from '../xml';
import type {Context, Outcome} from './conversion';
import * as iqs from './iqs';
import * as messages from './messages';
import * as presences from './presences';

type Result = Outcome | presences.GatheredPresence;

export const parseMessage = ({data}: {data: string}): Stanza | undefined => readStanza(data);

export function matchMessageToAction(stanza: Stanza, getState: Context['getState']): Result {
  const context = {getState};
  return (
    presences.converter(stanza, context) ??
    messages.converter(stanza, context) ??
    iqs.converter(stanza, context)
  );
}

/** What a frame comes to; null for one that can't be read, or changes nothing. */
export function rootConvertor(frame: {data: string}, getState: Context['getState']): Result {
  const stanza = parseMessage(frame);
  return stanza ? matchMessageToAction(stanza, getState) : null;
}

export const isGathered = (result: Result): result is presences.GatheredPresence =>
  result !== null && 'stanza' in result;
