import {type ChatMessage, stampOf} from '../world/chats';
import {type Element, element} from './xml';

export const DOMAIN = 'chat.zelvan.test';
export const ROOM_DOMAIN = `conference.${DOMAIN}`;

export const NS = {
  client: 'jabber:client',
  framing: 'urn:ietf:params:xml:ns:xmpp-framing',
  stream: 'http://etherx.jabber.org/streams',
  sasl: 'urn:ietf:params:xml:ns:xmpp-sasl',
  bind: 'urn:ietf:params:xml:ns:xmpp-bind',
  session: 'urn:ietf:params:xml:ns:xmpp-session',
  streamManagement: 'urn:xmpp:sm:3',
  carbons: 'urn:xmpp:carbons:2',
  chatStates: 'http://jabber.org/protocol/chatstates',
  counters: 'xmpp:msgcounters',
  history: 'urn:xmpp:mam:0',
  reactions: 'urn:xmpp:msg:reactions',
  occupant: 'http://jabber.org/protocol/muc#user',
  upload: 'msg:upload:1',
};

export const userJid = (id: string) => `${id}@${DOMAIN}`;
export const roomJid = (id: string, occupant?: string) =>
  `${id}@${ROOM_DOMAIN}${occupant ? `/${occupant}` : ''}`;

export function splitJid(jid = '') {
  const [, node = '', domain = '', resource] =
    /^(?:([^@/]*)@)?([^/]*)(?:\/(.*))?$/s.exec(jid) ?? [];
  return {node, domain, resource, isRoom: domain === ROOM_DOMAIN};
}

const CONDITIONS: Record<number, string> = {
  400: 'bad-request',
  403: 'forbidden',
  404: 'item-not-found',
  406: 'not-acceptable',
  501: 'feature-not-implemented',
};

export const errorElement = (status: number) =>
  element(
    'error',
    {code: status, type: 'cancel'},
    element(CONDITIONS[status] ?? 'internal-server-error', {
      xmlns: 'urn:ietf:params:xml:ns:xmpp-stanzas',
    }),
  );

export const imageElement = ({image}: ChatMessage) =>
  image &&
  element('x', {xmlns: NS.upload}, element('img', {...image, sensitive: String(image.sensitive)}));

export function messageElement(message: ChatMessage, ...more: (Element | false)[]): Element {
  const {id, echoId, from, to, isInRoom, body, references, extras = []} = message;
  const address = isInRoom
    ? {type: 'groupchat', from: roomJid(to, from)}
    : {type: 'chat', from: userJid(from), to: userJid(to)};
  return element(
    'message',
    {xmlns: NS.client, ...address, id: echoId, mam_id: id, stamp: stampOf(id)},
    element('body', {}, body),
    imageElement(message),
    ...references.map(reference =>
      element('reference', {xmlns: 'urn:xmpp:reference:0', type: 'mention', ...reference}),
    ),
    ...extras,
    ...more,
  );
}

/** As a page of history holds it: with its reactions. */
export function archivedElement(message: ChatMessage): Element {
  const items = [...message.reactions].map(([id, playerIds]) =>
    element('item', {id}, ...playerIds.map(playerId => element('jid', {}, userJid(playerId)))),
  );
  return messageElement(message, items.length > 0 && element('reactions', {}, ...items));
}

/** What the author's other devices get of a one-to-one message. */
export const carbonElement = (message: ChatMessage) =>
  element(
    'message',
    {from: userJid(message.from), type: 'chat'},
    element(
      'sent',
      {xmlns: NS.carbons},
      element('forwarded', {xmlns: 'urn:xmpp:forward:0'}, messageElement(message)),
    ),
    element('data', {timestamp: stampOf(message.id)}),
  );

export const mentionElement = (message: ChatMessage, roomName: string) =>
  element(
    'message',
    {from: userJid(message.from)},
    element('title', {}, roomName),
    element(
      'mention',
      {xmlns: 'urn:xmpp:mention:0'},
      element('context', {}, message.body),
      element('part', {}, element('stanza-id', {by: roomJid(message.to), id: message.id})),
    ),
    element('references', {}, ...message.references.map(({uri}) => element('uri', {}, uri))),
  );

interface Occupant {
  roomId: string;
  playerId: string;
  roles: string[];
  isOnline: boolean;
  reason?: 'added' | 'removed';
  card?: {n?: string; a: string};
}

export const occupantElement = ({roomId, playerId, roles, isOnline, reason, card}: Occupant) =>
  element(
    'presence',
    {from: roomJid(roomId, playerId), type: isOnline ? undefined : 'unavailable'},
    element(
      'x',
      {xmlns: NS.occupant},
      element(
        'item',
        {affiliation: reason === 'removed' ? 'none' : 'member', role: 'participant'},
        reason && element('reason', {}, reason),
      ),
    ),
    element('data', {xmlns: 'urn:xmpp:muc:member:metadata:0'}, JSON.stringify({roles})),
    card &&
      element(
        'vCard',
        {xmlns: 'vcard-temp'},
        card.n && element('nickname', {}, card.n),
        element('photo', {}, element('extval', {}, card.a)),
      ),
  );
