/*
 * Handles the stanzas that a connected device sends to the chat. `answer` sorts them by name into
 * presences, messages and queries, and queries find their handler in `QUERIES`. What a device has
 * joined or switched on is kept on its `Session`, so order matters: a presence has to join a room
 * before a message to it is taken. Messages, reactions and read marks go into `world.chats`, while
 * replies go back through `session.send`.
 */
import {Refusal} from '../http';
import {type Channel, idOfStamp, stampOf} from '../world/chats';
import type {World} from '../world/world';
import type {Session} from './session';
import {
  archivedElement,
  carbonElement,
  imageElement,
  messageElement,
  NS,
  occupantElement,
  splitJid,
  userJid,
} from './stanzas';
import {type Element, element} from './xml';

const MAX_PAGE = 100;

/**
 * Reads the chat from an address. The id is that of the room, or that of a player if the address
 * isn't a room's.
 */
function channelAt(jid: string | undefined): Channel {
  const {node, isRoom} = splitJid(jid);
  return {id: node, isRoom};
}

/** Does what a device asks for. A `Refusal` goes back to it as the stanza's error. */
export function answer(world: World, session: Session, stanza: Element, devices: Session[]): void {
  const others = devices.filter(device => device !== session);
  if (stanza.name === 'presence') answerPresence(world, session, stanza, others);
  else if (stanza.name === 'message') {
    // For messages, only the player's own other devices matter here: they get read marks and
    // copies. A presence may concern other players too.
    const own = others.filter(({playerId}) => playerId === session.playerId);
    answerMessage(world, session, stanza, own);
  } else if (stanza.name === 'iq') answerIq(world, session, stanza);
}

/** What a room passes on of an occupant's presence, whatever it is. */
const passedOn = ({content}: Element): Element[] =>
  content.filter(
    (node): node is Element =>
      typeof node !== 'string' && !['x', 'subscribe', 'unsubscribe'].includes(node.name),
  );

/**
 * A presence to a room joins or leaves it, and one without address or type makes the device
 * available. Joining again replaces the room's entry, so `wantsPresences` then follows the latest
 * stanza.
 */
function answerPresence(world: World, session: Session, stanza: Element, others: Session[]): void {
  const {chats} = world;
  const {playerId} = session;
  const {to, type} = stanza.attributes;
  const {node: roomId, isRoom, resource} = splitJid(to);
  if (isRoom && type === 'unavailable') {
    session.rooms.delete(roomId);
  } else if (isRoom) {
    if (resource !== playerId) throw new Refusal(406, 'not_your_id');
    // Looked up before the room is entered: if this throws, the session's rooms stay as they were.
    const roles = chats.roomOf(playerId, roomId).rolesOf(playerId);
    const wantsPresences = !stanza.first('unsubscribe')?.first('presence_updates');
    session.rooms.set(roomId, {wantsPresences});
    const {name, attributes, content} = occupantElement({roomId, playerId, roles, isOnline: true});
    const presence = element(name, attributes, ...content, ...passedOn(stanza));
    session.send(presence);
    // The joining device has got its own presence in any case; others in the room get it only if
    // they follow presences.
    for (const other of others) if (other.rooms.get(roomId)?.wantsPresences) other.send(presence);
  } else if (!to && !type && !session.isAvailable && !session.isEnded) {
    // Together with the condition above, this counts a device once, however often it sends such a
    // presence.
    session.isAvailable = true;
    chats.countDevice(playerId, 1);
    for (const friend of world.player(playerId).friends.filter(id => chats.isOnline(id))) {
      session.send(element('presence', {from: `${userJid(friend)}/game`}));
    }
  }
}

function answerMessage({chats}: World, session: Session, stanza: Element, others: Session[]): void {
  const {playerId} = session;
  const read = stanza.first('read');
  // A read mark is stored and passed to the player's other devices, and the stanza isn't looked at
  // further.
  if (read) {
    const {jid, timestamp = ''} = read.attributes;
    chats.markRead(playerId, channelAt(jid), idOfStamp(timestamp));
    for (const other of others) other.send(element('message', {from: session.jid}, read));
    return;
  }
  const channel = channelAt(stanza.attributes.to);
  if (channel.isRoom && !session.rooms.has(channel.id)) throw new Refusal(406, 'join_first');
  // There is no return here, since a stanza may carry `composing` and a body at once.
  if (stanza.first('composing')) chats.type(playerId, channel);
  const body = stanza.first('body');
  if (!body) return;

  const upload = stanza.all('x').find(x => x.attributes.xmlns === NS.upload);
  // Elements without a field of their own go along as `extras`, so those unknown to this code
  // aren't lost. Text between elements is dropped.
  const extras = stanza.content.filter(
    (node): node is Element =>
      typeof node !== 'string' && node !== upload && !['body', 'reference'].includes(node.name),
  );
  const {message, isNew} = chats.post(playerId, channel, {
    clientId: stanza.attributes.id,
    body: body.text,
    uploadId: upload?.first('img')?.attributes.id,
    extras,
    references: stanza.all('reference').map(({attributes: {uri = '', begin, end}}) => ({
      uri,
      begin: Number(begin),
      end: Number(end),
    })),
  });
  // A new message to a room needs no reply here: it is delivered to the room's listeners, the
  // sender's devices among them.
  if (channel.isRoom) {
    // A message that is sent again is confirmed again, and nobody else hears of it twice.
    if (!isNew) session.send(messageElement(message));
    return;
  }
  // A direct message is delivered to the other player only, so the sending device gets a
  // confirmation that links its own `clientId` to the stored id.
  const {id, clientId} = message;
  const stored = element(
    'message',
    {id: clientId, mam_id: id, stamp: chats.isBare ? undefined : stampOf(id)},
    imageElement(message),
  );
  session.send(element('iq', {type: 'result', id: clientId}, element('query', {}, stored)));
  for (const other of others) if (isNew && other.hasCarbons) other.send(carbonElement(message));
}

interface Query {
  world: World;
  session: Session;
  /** Whom it is addressed to. */
  channel: Channel;
  /**
   * The first child element of the `iq`; its namespace has chosen the handler.
   */
  query: Element;
}

/**
 * Runs the handler for a query and wraps what it returns into a result with the same id. A handler
 * that returns nothing still leads to an empty result, which tells the device that the query has
 * worked.
 */
function answerIq(world: World, session: Session, stanza: Element): void {
  const {to = userJid(session.playerId), id, type} = stanza.attributes;
  // Devices may also reply to an `iq` that was sent to them. Such results and errors must not be
  // answered in turn.
  if (type !== 'get' && type !== 'set') return;
  const query = stanza.content.find(node => typeof node !== 'string');
  const run = QUERIES.get(query?.attributes.xmlns ?? '');
  if (!query || !run) throw new Refusal(501, 'unknown_query');
  const content = run({world, session, channel: channelAt(to), query}) ?? [];
  session.send(element('iq', {type: 'result', id, from: to}, ...content));
}

function counters({world: {chats}, session, query}: Query): Element[] {
  const named = query.all('room').map(room => room.attributes.name ?? '');
  const hasPreview = Boolean(query.first('preview'));
  const entries = chats.channelsOf(session.playerId, named).map(channel => {
    const {unread, mentions, lastSeen, last} = chats.countersOf(session.playerId, channel);
    // Spreading the body into an array cuts the preview by code points, so the two halves of a
    // surrogate pair stay together at the 50th place.
    return element(channel.isRoom ? 'room' : 'user', {
      name: channel.id,
      unread,
      unread_mentions: mentions,
      last_seen: lastSeen && stampOf(lastSeen),
      last_sent: last && stampOf(last.id),
      ...(hasPreview &&
        last && {
          preview: [...last.body].slice(0, 50).join(''),
          preview_id: last.id,
          preview_from: last.from,
        }),
    });
  });
  return [element('query', {xmlns: NS.counters}, ...entries)];
}

/**
 * Returns the latest page of a chat, up to and including `end`, and closes it with `fin`. An
 * earlier `end` leads to older pages.
 */
function history({world, session, channel, query}: Query): Element[] {
  const fields = query.first('x')?.all('field') ?? [];
  const field = (name: string) =>
    fields.find(({attributes}) => attributes.var === name)?.first('value')?.text;
  const end = field('end');
  // A `max` that is missing, zero or no number gives 20, and 500 gives 100.
  const size = Math.min(Number(query.first('set')?.first('max')?.text) || 20, MAX_PAGE);
  // A room is itself the addressee of the query; for a direct chat, the other player is in the
  // field `with`.
  const messages = world.chats
    .messagesOf(session.playerId, channel.isRoom ? channel : channelAt(field('with')))
    .filter(({id}) => !end || id <= idOfStamp(end));
  // With 25 messages and a size of 20, the last 20 are sent and `complete` stays undefined. With
  // exactly 20 it is `true`.
  const complete = messages.length <= size ? 'true' : undefined;
  return [
    ...messages.slice(-size).map(archivedElement),
    element('fin', {xmlns: NS.history, complete}),
  ];
}

/**
 * Adds or takes back one reaction. `mam_id` is the message and `id` the emoji; if the query has
 * both `add` and `remove`, `add` counts.
 */
function react({world, session, query}: Query): undefined {
  const change = query.first('add') ?? query.first('remove');
  const {mam_id: messageId, id: emoji} = change?.attributes ?? {};
  if (!messageId || !emoji) throw new Refusal(400, 'no_reaction');
  world.chats.react(session.playerId, messageId, emoji, change?.name === 'add');
}

function remove({world, session, query}: Query): undefined {
  world.chats.remove(session.playerId, query.first('item')?.attributes.id ?? '');
}

/**
 * Changes the entry that joining has put into `rooms`, so the device need not join again to get
 * presences.
 */
function followPresences({session, channel}: Query): undefined {
  const occupancy = session.rooms.get(channel.id);
  if (!occupancy) throw new Refusal(406, 'join_first');
  occupancy.wantsPresences = true;
}

function enableCarbons({session}: Query): undefined {
  session.hasCarbons = true;
}

/**
 * Handlers are found by namespace alone; the element's name isn't looked at. Session and ping
 * queries need just an empty result, and a `vcard-temp` query gets itself back. Both ways of
 * removing share a handler, which needs no more than the message's id.
 */
const QUERIES = new Map<string, (query: Query) => Element[] | undefined>([
  [NS.session, () => undefined],
  ['urn:xmpp:ping', () => undefined],
  ['vcard-temp', ({query}) => [query]],
  [NS.carbons, enableCarbons],
  [NS.counters, counters],
  [NS.history, history],
  [NS.reactions, react],
  ['urn:xmpp:mam:delete', remove],
  ['urn:xmpp:mam:muc:delete', remove],
  ['urn:xmpp:muc:subscriptions:0', followPresences],
]);
