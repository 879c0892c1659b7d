/*
 * Builds the XML for joining or leaving a group chat room and for raising its subscription, and
 * puts presences in the connection's send queue. A presence can carry topics to subscribe and to
 * unsubscribe, while the update only subscribes to `PRESENCE_UPDATES`. Presences request no old
 * messages, so the history has to be loaded separately.
 */
import {NamespaceType} from '../namespaces';
import type {ChatConnectionApi} from '../services';
import {stanza, xml, xmlAttribute} from '../xmlTemplate';
import {PRESENCE_UPDATES} from './records';
import type {Topics} from './types';

/**
 * Returns false for a missing or empty list, so that no empty wrapper is built. The topics 'a' and
 * 'b' with the kind 'subscribe' give one subscribe element with two empty children, a and b.
 */
export const getTopicElements = (topics: readonly string[] | undefined, kind: keyof Topics) =>
  !!topics?.length && xml`<${kind}>${topics.map(topic => xml`<${topic} />`)}</${kind}>`;

interface Presence extends Topics {
  from?: string | null;
  to?: string;
  type?: 'unavailable';
}

/**
 * Creates the stanza that joins or leaves the room with the address `to`. Without an address, the
 * stanza marks the user as online.
 */
export const makePresence = ({from, to, type, subscribe, unsubscribe}: Presence = {}) => stanza`
  <presence${xmlAttribute('from', from)}${xmlAttribute('to', to)}${xmlAttribute('type', type)} xmlns='${NamespaceType.Client}'>
    <x xmlns='${NamespaceType.Muc}'><history maxstanzas='0'/></x>
    ${getTopicElements(subscribe, 'subscribe')}
    ${getTopicElements(unsubscribe, 'unsubscribe')}
    <priority>10</priority>
  </presence>`;

export function sendPresence(
  connection: Pick<ChatConnectionApi, 'enqueue'>,
  presence?: Presence,
): void {
  connection.enqueue('send', [makePresence(presence)]);
}

export const makeUpdateSubscriptionStanza = ({
  groupChatJid,
  queryId,
}: {
  groupChatJid: string;
  /**
   * Becomes the `id` of the iq, which the response repeats.
   */
  queryId: string;
}) => stanza`
  <iq type='set' to='${groupChatJid}' xmlns='${NamespaceType.Client}' id='${queryId}'>
    <query xmlns='${NamespaceType.Subscriptions}'>
      ${getTopicElements([PRESENCE_UPDATES], 'subscribe')}
    </query>
  </iq>`;
