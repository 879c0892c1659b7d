/*
 * Turns one parsed stanza of a signed-in device into calls on the world's chats and into answers
 * for that device and others. Presences bring a device online or let it enter and leave rooms,
 * messages carry text, typing signs or read markers, and queries go to the handler registered for
 * the namespace of their child element. Entering comes first: room messages and presence
 * subscriptions get a 406 until `session.rooms` contains the room. Refusals are thrown as an
 * `HttpError` and not answered here.
 */
import {HttpError} from '../http';
import {type Channel, getIdFromTimestamp, toTimestamp} from '../world/chats';
import type {World} from '../world/world';
import type {ChatSession} from './session';
import {
  createArchivedElement,
  createCarbonElement,
  createImageElement,
  createMessageElement,
  createOccupantElement,
  getUserJid,
  NS,
  parseJid,
} from './stanzas';
import {createElement, type Element} from './xml';

const MAX_PAGE = 100;

function parseChannel(jid: string | undefined): Channel {
  const {node, isRoom} = parseJid(jid);
  return {id: node, isRoom};
}

/** Handles a stanza from a device. If this throws, the caller sends the device an error stanza. */
export function handleStanza(
  world: World,
  session: ChatSession,
  stanza: Element,
  devices: ChatSession[],
): void {
  // The sender is served separately. Left in this list, it could get its own presence twice in
  // `joinRoom`, because it is already in `session.rooms` when the loop runs.
  const otherDevices = devices.filter(device => device !== session);
  if (stanza.name === 'presence') handlePresence(world, session, stanza, otherDevices);
  else if (stanza.name === 'message') {
    const ownDevices = otherDevices.filter(({playerId}) => playerId === session.playerId);
    handleMessage(world, session, stanza, ownDevices);
  } else if (stanza.name === 'iq') handleIq(world, session, stanza);
}

/** Returns the elements of a player's presence that a room forwards to its other occupants. */
const getForwardedElements = ({content}: Element): Element[] =>
  content.filter(
    (node): node is Element =>
      typeof node !== 'string' && !['x', 'subscribe', 'unsubscribe'].includes(node.name),
  );

function handlePresence(
  world: World,
  session: ChatSession,
  stanza: Element,
  otherDevices: ChatSession[],
): void {
  const {to, type} = stanza.attributes;
  const {node: roomId, isRoom} = parseJid(to);
  // `isAvailable` stops a second presence from raising the player's device count again. `isEnded`
  // covers a connection that was lost before a delayed or simulated-failure response: the callback
  // that lowers the count has already run, so a raise now would never be taken back.
  const isFirstPresence = !to && !type && !session.isAvailable && !session.isEnded;
  if (isRoom && type === 'unavailable') session.rooms.delete(roomId);
  else if (isRoom) joinRoom(world, session, stanza, otherDevices);
  else if (isFirstPresence) goOnline(world, session);
}

function joinRoom(
  {chats}: World,
  session: ChatSession,
  stanza: Element,
  otherDevices: ChatSession[],
): void {
  const {playerId} = session;
  const {node: roomId, resource} = parseJid(stanza.attributes.to);
  // The part after the slash has to be the player's own id, so an address without it is refused
  // too.
  if (resource !== playerId) throw new HttpError(406, 'not_your_id');
  const roles = chats.requireRoom(playerId, roomId).getRoleIds(playerId);
  const wantsPresences = !stanza.getChild('unsubscribe')?.getChild('presence_updates');
  session.rooms.set(roomId, {wantsPresences});
  const {name, attributes, content} = createOccupantElement({
    roomId,
    playerId,
    roles,
    isOnline: true,
  });
  // The server's elements come first, so `getChild` finds its `data` before one that the device
  // supplied.
  const presence = createElement(name, attributes, ...content, ...getForwardedElements(stanza));
  session.sendStanza(presence);
  for (const other of otherDevices)
    if (other.rooms.get(roomId)?.wantsPresences) other.sendStanza(presence);
}

/** Marks the device as online, and sends it the friends who are online too. */
function goOnline(world: World, session: ChatSession): void {
  const {chats} = world;
  // Has to go together with the count: when the session ends, the server subtracts one only if
  // this is set.
  session.isAvailable = true;
  chats.changeDeviceCount(session.playerId, 1);
  const {friends} = world.getPlayer(session.playerId);
  for (const friendId of friends.filter(id => chats.isOnline(id)))
    session.sendStanza(createElement('presence', {from: `${getUserJid(friendId)}/game`}));
}

function handleMessage(
  {chats}: World,
  session: ChatSession,
  stanza: Element,
  otherDevices: ChatSession[],
): void {
  const {playerId} = session;
  const readMarker = stanza.getChild('read');
  // A read marker ends the handling. Its own `jid` names the conversation, and the stanza's `to`
  // is ignored.
  if (readMarker) {
    const {jid, timestamp = ''} = readMarker.attributes;
    chats.markAsRead(playerId, parseChannel(jid), getIdFromTimestamp(timestamp));
    for (const other of otherDevices)
      other.sendStanza(createElement('message', {from: session.jid}, readMarker));
    return;
  }
  const channel = parseChannel(stanza.attributes.to);
  // Entry counts per device, so it doesn't help if another device of the same player has joined.
  // The check precedes typing signs as well as messages.
  if (channel.isRoom && !session.rooms.has(channel.id)) throw new HttpError(406, 'join_first');
  if (stanza.getChild('composing')) chats.sendTyping(playerId, channel);
  const body = stanza.getChild('body');
  if (!body) return;

  const upload = stanza.getChildren('x').find(x => x.attributes.xmlns === NS.upload);
  // Body, references and upload travel in their own fields. `createMessageElement` writes them
  // itself, so they would appear twice if they were extras too.
  const extras = stanza.content.filter(
    (node): node is Element =>
      typeof node !== 'string' && node !== upload && !['body', 'reference'].includes(node.name),
  );
  const {message, isNew} = chats.sendMessage(playerId, channel, {
    clientId: stanza.attributes.id,
    body: body.text,
    uploadId: upload?.getChild('img')?.attributes.id,
    extras,
    references: stanza.getChildren('reference').map(({attributes: {uri = '', begin, end}}) => ({
      uri,
      begin: Number(begin),
      end: Number(end),
    })),
  });
  if (channel.isRoom) {
    // `sendMessage` has sent a new message to everybody in the room, including its author. Send a
    // repeated message only to this device, as a confirmation.
    if (!isNew) session.sendStanza(createMessageElement(message));
    return;
  }
  const {id, clientId} = message;
  // A one-to-one message is confirmed by a query result that pairs the device's own id with the
  // message's id in `mam_id`. A repeated message is confirmed again, but causes no new carbon
  // copies.
  const confirmation = createElement(
    'message',
    {id: clientId, mam_id: id, stamp: chats.isMinimal ? undefined : toTimestamp(id)},
    createImageElement(message),
  );
  session.sendStanza(
    createElement('iq', {type: 'result', id: clientId}, createElement('query', {}, confirmation)),
  );
  for (const other of otherDevices)
    if (isNew && other.hasCarbons) other.sendStanza(createCarbonElement(message));
}

interface IqContext {
  world: World;
  session: ChatSession;
  /** The room or player that the query is addressed to. */
  channel: Channel;
  query: Element;
}

function handleIq(world: World, session: ChatSession, stanza: Element): void {
  const {to = getUserJid(session.playerId), id, type} = stanza.attributes;
  // Only requests are answered. Replying to a `result` or an `error` could make both sides answer
  // each other endlessly.
  if (type !== 'get' && type !== 'set') return;
  const query = stanza.content.find(node => typeof node !== 'string');
  const handler = IQ_HANDLERS.get(query?.attributes.xmlns ?? '');
  if (!query || !handler) throw new HttpError(501, 'unknown_query');
  const content = handler({world, session, channel: parseChannel(to), query}) ?? [];
  session.sendStanza(createElement('iq', {type: 'result', id, from: to}, ...content));
}

function getCounters({world: {chats}, session, query}: IqContext): Element[] {
  const roomNames = query.getChildren('room').map(room => room.attributes.name ?? '');
  const hasPreview = Boolean(query.getChild('preview'));
  const entries = chats.getChannels(session.playerId, roomNames).map(channel => {
    // Without a last message, `last_sent` and the preview are left out. The preview is cut by code
    // points, so 60 emoji of two UTF-16 units each become 50 whole ones rather than 25.
    const {unread, mentions, lastSeen, last} = chats.getCounters(session.playerId, channel);
    return createElement(channel.isRoom ? 'room' : 'user', {
      name: channel.id,
      unread,
      unread_mentions: mentions,
      last_seen: lastSeen && toTimestamp(lastSeen),
      last_sent: last && toTimestamp(last.id),
      ...(hasPreview &&
        last && {
          preview: [...last.body].slice(0, 50).join(''),
          preview_id: last.id,
          preview_from: last.from,
        }),
    });
  });
  return [createElement('query', {xmlns: NS.counters}, ...entries)];
}

function getHistory({world, session, channel, query}: IqContext): Element[] {
  const fields = query.getChild('x')?.getChildren('field') ?? [];
  const getField = (name: string) =>
    fields.find(({attributes}) => attributes.var === name)?.getChild('value')?.text;
  const end = getField('end');
  // A missing, zero or non-numeric `max` gives 20, and 500 is lowered to 100.
  const size = Math.min(Number(query.getChild('set')?.getChild('max')?.text) || 20, MAX_PAGE);
  const messages = world.chats
    .getMessages(session.playerId, channel.isRoom ? channel : parseChannel(getField('with')))
    .filter(({id}) => !end || id <= getIdFromTimestamp(end));
  // With 30 matching messages and a size of 20, the last 20 are returned and `complete` stays
  // undefined, which drops the attribute. With 20 matches or fewer, it is 'true'.
  const complete = messages.length <= size ? 'true' : undefined;
  return [
    ...messages.slice(-size).map(createArchivedElement),
    createElement('fin', {xmlns: NS.history, complete}),
  ];
}

function updateReaction({world, session, query}: IqContext): undefined {
  const change = query.getChild('add') ?? query.getChild('remove');
  const {mam_id: messageId, id: emoji} = change?.attributes ?? {};
  if (!messageId || !emoji) throw new HttpError(400, 'no_reaction');
  world.chats.setReaction(session.playerId, messageId, emoji, change?.name === 'add');
}

function deleteMessage({world, session, query}: IqContext): undefined {
  world.chats.deleteMessage(session.playerId, query.getChild('item')?.attributes.id ?? '');
}

/**
 * Undoes the opt-out made on joining. It changes the object in `session.rooms`, which `joinRoom`
 * reads when others enter.
 */
function subscribeToPresences({session, channel}: IqContext): undefined {
  const occupancy = session.rooms.get(channel.id);
  if (!occupancy) throw new HttpError(406, 'join_first');
  occupancy.wantsPresences = true;
}

function enableCarbons({session}: IqContext): undefined {
  session.hasCarbons = true;
}

/**
 * Maps the namespace of a query to its handler. Returned elements become the content of the
 * result, and undefined makes it empty.
 */
const IQ_HANDLERS = new Map<string, (query: IqContext) => Element[] | undefined>([
  [NS.session, () => undefined],
  ['urn:xmpp:ping', () => undefined],
  ['vcard-temp', ({query}) => [query]],
  [NS.carbons, enableCarbons],
  [NS.counters, getCounters],
  [NS.history, getHistory],
  [NS.reactions, updateReaction],
  ['urn:xmpp:mam:delete', deleteMessage],
  ['urn:xmpp:mam:muc:delete', deleteMessage],
  ['urn:xmpp:muc:subscriptions:0', subscribeToPresences],
]);
