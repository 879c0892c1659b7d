import type {ChatContext} from '../services';
import {makeRequester, type Tracker, type TrackerHandlers} from './makeRequester';

interface IqTrackerOptions<A, K> {
  actionId: string;
  recordKey: K;
  stateKey: string;
  /** Creates the IQ with `queryId` as its id, or returns undefined if the address is unknown. */
  makeStanza: (params: A & {queryId: string}, context: ChatContext) => string | undefined;
  timeLimit?: false;
  customHandlers?: TrackerHandlers<A>;
}

const requestedIds = new Set<string>();

/** Whether this app sent the query. Used to recognize responses that arrive after the timeout. */
export const wasRequested = (queryId = '') => requestedIds.has(queryId);

/**
 * Creates a tracker whose requests are IQs. An IQ is the kind of XMPP stanza to which the server
 * responds. `R` contains additional fields of the success action.
 */
export function makeIqTracker<A extends object, K extends keyof A & string, R = object>({
  makeStanza,
  ...options
}: IqTrackerOptions<A, K>): Tracker<A, K, R> {
  return makeRequester<A, K, R>({
    ...options,
    addQueryId: true,
    method: (params, context) => {
      const iq = makeStanza(params, context);
      if (!iq) return;
      requestedIds.add(params.queryId);
      context.chatConnection.enqueue('sendIQ', [iq]);
    },
  });
}
