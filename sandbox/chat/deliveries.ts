/*
 * Passes on what has happened in the chats as XMPP stanzas. `deliver` picks the receivers from the
 * connected devices, with helpers that go by player or by room. It relies on the `rooms` and
 * `wantsPresences` that `answers.ts` sets when a device joins, and takes a room out again when the
 * player loses it. A player without a connected device gets nothing, and nothing is put aside for
 * later.
 */
import {randomUUID} from 'node:crypto';
import {type ChatEvent, type ChatMessage, isMentioned} from '../world/chats';
import type {World} from '../world/world';
import type {Session} from './session';
import {
  DOMAIN,
  mentionElement,
  messageElement,
  NS,
  occupantElement,
  roomJid,
  userJid,
} from './stanzas';
import {type Element, element} from './xml';

/**
 * An empty list sends nothing. If one `send` throws, the sessions after it don't get the stanza.
 */
const sendAll = (sessions: Session[], stanza: Element) => {
  for (const session of sessions) session.send(stanza);
};

/** Tells the devices whom it concerns of what has happened in the chats. */
export function deliver(world: World, event: ChatEvent, devices: Session[]): void {
  const {chats} = world;
  // Filters the devices instead of looking up ids, so an id that is given twice doesn't send
  // twice.
  const devicesOf = (...ids: string[]) => devices.filter(({playerId}) => ids.includes(playerId));

  // `rooms` tells what the device has joined, while `admits` is asked anew for each delivery. An
  // outdated entry in `rooms` is therefore not enough.
  const listeners = (roomId: string) =>
    devices.filter(
      ({playerId, rooms}) => rooms.has(roomId) && chats.findRoom(roomId)?.admits(playerId),
    );
  // `to` is a room's id or a player's id, depending on `isInRoom`.
  const readers = ({isInRoom, from, to}: ChatMessage) =>
    isInRoom ? listeners(to) : devicesOf(from, to);

  switch (event.type) {
    case 'message': {
      const {message} = event;
      const {isInRoom, from, to} = message;
      // The sender of a direct message isn't among the receivers: `answerMessage` confirms it to
      // the sending device and gives carbons to the others. In a room, the sender's devices get
      // the message like the rest.
      sendAll(isInRoom ? listeners(to) : devicesOf(to), messageElement(message));
      const room = isInRoom && message.references.length > 0 && chats.findRoom(to);
      if (!room) return;
      // Starts from all members, whether or not a device is in the room. A device that is there
      // gets the message and then the mention.
      const mentioned = devicesOf(...room.memberIds).filter(
        ({playerId}) => playerId !== from && isMentioned(playerId, message),
      );
      sendAll(mentioned, mentionElement(message, room.name));
      return;
    }
    case 'typing': {
      const {playerId, channel} = event;
      // The address goes with the kind of chat: the room's, with the player as occupant, or the
      // player's own.
      const [watchers, address] = channel.isRoom
        ? [listeners(channel.id), {from: roomJid(channel.id, playerId), type: 'groupchat'}]
        : [devicesOf(channel.id), {from: userJid(playerId), type: 'chat'}];
      sendAll(
        watchers.filter(watcher => watcher.playerId !== playerId),
        element('message', address, element('composing', {xmlns: NS.chatStates})),
      );
      return;
    }
    case 'reaction': {
      const {message, playerId, emoji, isAdded} = event;
      const change = element(isAdded ? 'add' : 'remove', {
        id: emoji,
        mam_id: message.id,
        jid: userJid(playerId),
      });
      const from = message.isInRoom ? roomJid(message.to) : DOMAIN;
      const query = element('query', {xmlns: NS.reactions}, change);
      // Every `iq` needs an id. A new one is made for each event, and its receivers share it.
      sendAll(readers(message), element('iq', {id: randomUUID(), type: 'set', from}, query));
      return;
    }
    case 'removed': {
      const {message} = event;
      // The notice carries just the message's id, so devices have to find by it what to take out.
      const deleted = element('deleted', {}, element('item', {id: message.id}));
      const from = message.isInRoom ? roomJid(message.to) : DOMAIN;
      const notice = element('x', {xmlns: 'urn:xmpp:mam:tmp'}, deleted);
      sendAll(readers(message), element('message', {from}, notice));
      return;
    }
    case 'presence': {
      const {playerId, isOnline} = event;
      const type = isOnline ? undefined : 'unavailable';
      const friends = devicesOf(...world.player(playerId).friends);
      sendAll(friends, element('presence', {from: `${userJid(playerId)}/game`, type}));
      for (const device of devices) {
        for (const [roomId, {wantsPresences}] of device.rooms) {
          // The check below covers three cases at once: the device doesn't want presences, the
          // room is gone, or the player isn't a member.
          const room = wantsPresences ? chats.findRoom(roomId) : undefined;
          if (!room?.memberIds.includes(playerId)) continue;
          device.send(occupantElement({roomId, playerId, isOnline, roles: room.rolesOf(playerId)}));
        }
      }
      return;
    }
    case 'membership': {
      const {roomId, playerId, isMember} = event;
      const presence = occupantElement({
        roomId,
        playerId,
        isOnline: isMember && chats.isOnline(playerId),
        roles: chats.findRoom(roomId)?.rolesOf(playerId) ?? [],
        reason: isMember ? 'added' : 'removed',
        card: chats.cardOf(playerId),
      });
      // Collected and told before the loop below deletes the room from a removed player's devices,
      // which would otherwise miss the notice.
      const occupants = devices.filter(({rooms}) => rooms.has(roomId));
      sendAll(occupants, presence);
      const invite = element('x', {xmlns: NS.occupant}, element('invite', {from: DOMAIN}));
      for (const device of devicesOf(playerId)) {
        if (isMember) device.send(element('message', {from: roomJid(roomId)}, invite));
        else device.rooms.delete(roomId);
      }
      return;
    }
    case 'block': {
      const item = element('item', {jid: userJid(event.blockedId)});
      const block = element('block', {xmlns: 'urn:xmpp:blocking'}, item);
      sendAll(devicesOf(event.playerId), element('iq', {id: randomUUID(), type: 'set'}, block));
    }
  }
}
