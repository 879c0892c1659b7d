import type {ChatContext} from '../services';
import {makeRequester, type Tracker, type TrackerHandlers} from './makeRequester';

interface IqTrackerOptions<A, K> {
  actionId: string;
  recordKey: K;
  stateKey: string;
  /** The IQ, whose id is the query id; nothing where there is nobody to send it to. */
  makeStanza: (params: A & {queryId: string}, context: ChatContext) => string | undefined;
  timeLimit?: false;
  customHandlers?: TrackerHandlers<A>;
}

const requestedIds = new Set<string>();

/** Its answer may come when nobody waits for it any more. */
export const wasRequested = (queryId = '') => requestedIds.has(queryId);

/** Tracks requests that are one IQ each. `R` is what a success tells beside the request. */
export function makeIqTracker<A extends object, K extends keyof A & string, R = object>({
  makeStanza,
  ...options
}: IqTrackerOptions<A, K>): Tracker<A, K, R> {
  return makeRequester<A, K, R>({
    ...options,
    addQueryId: true,
    method: (params, context) => {
      const text = makeStanza(params, context);
      if (!text) return;
      requestedIds.add(params.queryId);
      context.chatConnection.enqueue('sendIQ', [text]);
    },
  });
}
