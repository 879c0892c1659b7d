/*
 * Builds the elements that the chat server sends, and takes apart the addresses it receives.
 * `createMessageElement` is the common form of a message, which history entries extend with
 * reactions and carbon copies wrap. Optional parts are written inline as undefined or false, since
 * `createElement` drops such children and `toString` skips undefined attributes. The room domain
 * and the namespaces are also what the handlers recognise rooms and queries by.
 */
import {type ChatMessage, toTimestamp} from '../world/chats';
import {createElement, type Element} from './xml';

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

export const getUserJid = (id: string) => `${id}@${DOMAIN}`;
export const getRoomJid = (id: string, occupant?: string) =>
  `${id}@${ROOM_DOMAIN}${occupant ? `/${occupant}` : ''}`;

/**
 * Only the first slash separates the resource, so `a@b/c/d` gives the node `a`, the domain `b` and
 * the resource `c/d`. Text without an at sign or slash is taken as the domain and leaves the node
 * empty.
 */
export function parseJid(jid = '') {
  const [, node = '', domain = '', resource] =
    /^(?:([^@/]*)@)?([^/]*)(?:\/(.*))?$/s.exec(jid) ?? [];
  return {node, domain, resource, isRoom: domain === ROOM_DOMAIN};
}

/**
 * Other statuses, such as the 503 of a refused stanza, keep their code but are named
 * `internal-server-error`.
 */
const CONDITIONS: Record<number, string> = {
  400: 'bad-request',
  403: 'forbidden',
  404: 'item-not-found',
  406: 'not-acceptable',
  501: 'feature-not-implemented',
};

export const createErrorElement = (status: number) =>
  createElement(
    'error',
    {code: status, type: 'cancel'},
    createElement(CONDITIONS[status] ?? 'internal-server-error', {
      xmlns: 'urn:ietf:params:xml:ns:xmpp-stanzas',
    }),
  );

/**
 * Gives undefined for a message without an image, which `createElement` then leaves out.
 */
export const createImageElement = ({image}: ChatMessage) =>
  image &&
  createElement(
    'x',
    {xmlns: NS.upload},
    createElement('img', {...image, sensitive: String(image.sensitive)}),
  );

export function createMessageElement(
  message: ChatMessage,
  ...additionalElements: (Element | false)[]
): Element {
  const {id, echoId, from, to, isInRoom, body, references, extras = []} = message;
  // A room message has no `to`, so `sendStanza` fills in the address of each receiving device. A
  // one-to-one message names its recipient, even in the copy for the author's other devices.
  const address = isInRoom
    ? {type: 'groupchat', from: getRoomJid(to, from)}
    : {type: 'chat', from: getUserJid(from), to: getUserJid(to)};
  // Reactions refer to a message by its `mam_id`, not by its `id`.
  return createElement(
    'message',
    {xmlns: NS.client, ...address, id: echoId, mam_id: id, stamp: toTimestamp(id)},
    createElement('body', {}, body),
    createImageElement(message),
    ...references.map(reference =>
      createElement('reference', {xmlns: 'urn:xmpp:reference:0', type: 'mention', ...reference}),
    ),
    ...extras,
    ...additionalElements,
  );
}

/** Creates a message of the chat history, which also contains the message's reactions. */
export function createArchivedElement(message: ChatMessage): Element {
  // An emoji that two players chose becomes one item with two `jid` children.
  const items = [...message.reactions].map(([id, playerIds]) =>
    createElement(
      'item',
      {id},
      ...playerIds.map(playerId => createElement('jid', {}, getUserJid(playerId))),
    ),
  );
  return createMessageElement(
    message,
    items.length > 0 && createElement('reactions', {}, ...items),
  );
}

/** Creates the copy of a one-to-one message that the author's other devices receive. */
export const createCarbonElement = (message: ChatMessage) =>
  createElement(
    'message',
    {from: getUserJid(message.from), type: 'chat'},
    createElement(
      'sent',
      {xmlns: NS.carbons},
      createElement('forwarded', {xmlns: 'urn:xmpp:forward:0'}, createMessageElement(message)),
    ),
    createElement('data', {timestamp: toTimestamp(message.id)}),
  );

/**
 * The text sits in `context` rather than in a `body`. The room's address and the message id
 * together point to the message.
 */
export const createMentionElement = (message: ChatMessage, roomName: string) =>
  createElement(
    'message',
    {from: getUserJid(message.from)},
    createElement('title', {}, roomName),
    createElement(
      'mention',
      {xmlns: 'urn:xmpp:mention:0'},
      createElement('context', {}, message.body),
      createElement(
        'part',
        {},
        createElement('stanza-id', {by: getRoomJid(message.to), id: message.id}),
      ),
    ),
    createElement(
      'references',
      {},
      ...message.references.map(({uri}) => createElement('uri', {}, uri)),
    ),
  );

interface Occupant {
  roomId: string;
  playerId: string;
  roles: string[];
  isOnline: boolean;
  /**
   * Only 'removed' changes the affiliation, to `none`. Without a reason the player counts as a
   * member, as when joining.
   */
  reason?: 'added' | 'removed';
  card?: {n?: string; a: string};
}

/**
 * `isOnline` and `reason` work independently: a player who is offline but wasn't removed gets the
 * type `unavailable` and the affiliation `member`.
 */
export const createOccupantElement = ({
  roomId,
  playerId,
  roles,
  isOnline,
  reason,
  card,
}: Occupant) =>
  createElement(
    'presence',
    {from: getRoomJid(roomId, playerId), type: isOnline ? undefined : 'unavailable'},
    createElement(
      'x',
      {xmlns: NS.occupant},
      createElement(
        'item',
        {affiliation: reason === 'removed' ? 'none' : 'member', role: 'participant'},
        reason && createElement('reason', {}, reason),
      ),
    ),
    createElement('data', {xmlns: 'urn:xmpp:muc:member:metadata:0'}, JSON.stringify({roles})),
    card &&
      createElement(
        'vCard',
        {xmlns: 'vcard-temp'},
        card.n && createElement('nickname', {}, card.n),
        createElement('photo', {}, createElement('extval', {}, card.a)),
      ),
  );
