/*
 * Turns one event from the world's chats into stanzas and sends them to the devices that should
 * hear of it. The cases of the switch choose their receivers from `devices` by player, by joined
 * room or by both. No state is kept between events; what does change is a device's `rooms`, when
 * its player is removed from a room.
 */
import {randomUUID} from 'node:crypto';
import {type ChatEvent, type ChatMessage, isMentioned} from '../world/chats';
import type {World} from '../world/world';
import type {ChatSession} from './session';
import {
  createMentionElement,
  createMessageElement,
  createOccupantElement,
  DOMAIN,
  getRoomJid,
  getUserJid,
  NS,
} from './stanzas';
import {createElement, type Element} from './xml';

/**
 * The same stanza object goes to all sessions, so `sendStanza` must not change it.
 */
const sendToAll = (sessions: ChatSession[], stanza: Element) => {
  for (const session of sessions) session.sendStanza(stanza);
};

/** Sends a chat event to the connected devices of all players who should receive it. */
export function deliverEvent(world: World, event: ChatEvent, devices: ChatSession[]): void {
  const {chats} = world;
  const getDevices = (...ids: string[]) => devices.filter(({playerId}) => ids.includes(playerId));

  // Both conditions are needed: the device must have joined the room, and its player must still be
  // a member.
  const getListeners = (roomId: string) =>
    devices.filter(
      ({playerId, rooms}) => rooms.has(roomId) && chats.findRoom(roomId)?.hasMember(playerId),
    );
  // In a direct chat both sides count, since a reaction or a removal has to show on the sender's
  // devices too.
  const getReaders = ({isInRoom, from, to}: ChatMessage) =>
    isInRoom ? getListeners(to) : getDevices(from, to);

  switch (event.type) {
    case 'message': {
      const {message} = event;
      const {isInRoom, from, to} = message;
      sendToAll(isInRoom ? getListeners(to) : getDevices(to), createMessageElement(message));
      // This is `false` for direct messages and for those without references, which ends the case
      // before the search for mentions.
      const room = isInRoom && message.references.length > 0 && chats.findRoom(to);
      if (!room) return;
      // Goes by membership and not by `getListeners`, so a mention also reaches devices that
      // haven't joined the room.
      const mentioned = getDevices(...room.memberIds).filter(
        ({playerId}) => playerId !== from && isMentioned(playerId, message),
      );
      sendToAll(mentioned, createMentionElement(message, room.name));
      return;
    }
    case 'typing': {
      const {playerId, channel} = event;
      // In a direct chat, `channel.id` is the player who is written to.
      const [watchers, address] = channel.isRoom
        ? [getListeners(channel.id), {from: getRoomJid(channel.id, playerId), type: 'groupchat'}]
        : [getDevices(channel.id), {from: getUserJid(playerId), type: 'chat'}];
      // The filter goes by player, so the other devices of whoever is typing are left out as well.
      sendToAll(
        watchers.filter(watcher => watcher.playerId !== playerId),
        createElement('message', address, createElement('composing', {xmlns: NS.chatStates})),
      );
      return;
    }
    case 'reaction': {
      const {message, playerId, emoji, isAdded} = event;
      const change = createElement(isAdded ? 'add' : 'remove', {
        id: emoji,
        mam_id: message.id,
        jid: getUserJid(playerId),
      });
      // A direct message has no room that could be the sender, so the change comes from the
      // domain.
      const from = message.isInRoom ? getRoomJid(message.to) : DOMAIN;
      const query = createElement('query', {xmlns: NS.reactions}, change);
      sendToAll(
        getReaders(message),
        createElement('iq', {id: randomUUID(), type: 'set', from}, query),
      );
      return;
    }
    case 'removed': {
      const {message} = event;
      const deleted = createElement('deleted', {}, createElement('item', {id: message.id}));
      const from = message.isInRoom ? getRoomJid(message.to) : DOMAIN;
      const notice = createElement('x', {xmlns: 'urn:xmpp:mam:tmp'}, deleted);
      sendToAll(getReaders(message), createElement('message', {from}, notice));
      return;
    }
    case 'presence': {
      const {playerId, isOnline} = event;
      // In XMPP, a presence without a type means that somebody is available.
      const type = isOnline ? undefined : 'unavailable';
      const friends = getDevices(...world.getPlayer(playerId).friends);
      sendToAll(friends, createElement('presence', {from: `${getUserJid(playerId)}/game`, type}));
      // Devices that follow presences get one stanza for each room they share with the player, on
      // top of the one for friends.
      for (const device of devices) {
        for (const [roomId, {wantsPresences}] of device.rooms) {
          const room = wantsPresences ? chats.findRoom(roomId) : undefined;
          if (!room?.memberIds.includes(playerId)) continue;
          device.sendStanza(
            createOccupantElement({roomId, playerId, isOnline, roles: room.getRoleIds(playerId)}),
          );
        }
      }
      return;
    }
    case 'membership': {
      const {roomId, playerId, isMember} = event;
      // A removed player is shown as offline in the room even while connected. If the room can't
      // be found, the roles are empty.
      const presence = createOccupantElement({
        roomId,
        playerId,
        isOnline: isMember && chats.isOnline(playerId),
        roles: chats.findRoom(roomId)?.getRoleIds(playerId) ?? [],
        reason: isMember ? 'added' : 'removed',
        card: chats.getVCard(playerId),
      });
      // Goes by `rooms` alone. `getListeners` would also ask for membership and so leave out the
      // devices of somebody who was just removed.
      const occupants = devices.filter(({rooms}) => rooms.has(roomId));
      sendToAll(occupants, presence);
      const invite = createElement(
        'x',
        {xmlns: NS.occupant},
        createElement('invite', {from: DOMAIN}),
      );
      // An added player's devices are invited, but `rooms` isn't touched for them. A removed
      // player's devices lose the room, which ends its deliveries to them.
      for (const device of getDevices(playerId)) {
        if (isMember)
          device.sendStanza(createElement('message', {from: getRoomJid(roomId)}, invite));
        else device.rooms.delete(roomId);
      }
      return;
    }
    // Only the devices of the player who blocks are told, not those of the blocked one.
    case 'block': {
      const item = createElement('item', {jid: getUserJid(event.blockedId)});
      const block = createElement('block', {xmlns: 'urn:xmpp:blocking'}, item);
      sendToAll(
        getDevices(event.playerId),
        createElement('iq', {id: randomUUID(), type: 'set'}, block),
      );
    }
  }
}
