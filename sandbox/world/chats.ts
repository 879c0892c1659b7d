import type {Element} from '../chat/xml';
import {Refusal} from '../http';
import {findRoom, type Room, roomIds} from './chatRooms';
import {ChatScripts} from './chatScripts';
import {seedChats} from './chatSeed';
import type {Nickname} from './story';
import type {World} from './world';

/** A room, or the player with whom one talks. */
export interface Channel {
  id: string;
  isRoom: boolean;
}

export interface ChatMessage {
  /** Microseconds, rising, always of 16 digits. */
  id: string;
  /** What the author's device called it. */
  clientId?: string;
  /** What a room calls it in its echo, where it doesn't keep the author's id. */
  echoId?: string;
  from: string;
  to: string;
  isInRoom: boolean;
  body: string;
  references: {uri: string; begin: number; end: number}[];
  image?: {id: string; src: string; sensitive: boolean};
  /** Whatever else its author has put in. A server passes that on and doesn't ask what it means. */
  extras?: Element[];
  /** Who has reacted, by emoji. */
  reactions: Map<string, string[]>;
}

export type Draft = Pick<ChatMessage, 'body'> &
  Partial<Pick<ChatMessage, 'clientId' | 'references' | 'image' | 'extras'>> & {uploadId?: string};

export type ChatEvent =
  | {type: 'message' | 'removed'; message: ChatMessage}
  | {type: 'typing'; playerId: string; channel: Channel}
  | {type: 'reaction'; message: ChatMessage; playerId: string; emoji: string; isAdded: boolean}
  | {type: 'presence'; playerId: string; isOnline: boolean}
  | {type: 'membership'; roomId: string; playerId: string; isMember: boolean}
  | {type: 'block'; playerId: string; blockedId: string};

/** The chat has never been told this player's name. */
const NAMELESS: Nickname = 'halfmoon';

export const stampOf = (id: string): string =>
  new Date(Number(id.slice(0, -3))).toISOString().replace('Z', `${id.slice(-3)}Z`);

/** A time in whole milliseconds stands for the last id of its millisecond. */
export function idOfStamp(stamp: string): string {
  const ms = Date.parse(stamp);
  if (Number.isNaN(ms)) throw new Refusal(400, 'invalid_time');
  return `${ms}${/\.\d{3}(\d{3})Z$/.exec(stamp)?.[1] ?? '999'}`;
}

export const isMentioned = (playerId: string, {references}: ChatMessage): boolean =>
  references.some(({uri}) => uri.startsWith('room:') || uri.startsWith(`xmpp:${playerId}@`));

const keyOf = (playerId: string, {id, isRoom}: Channel) =>
  isRoom ? id : [playerId, id].sort().join(' ');

const channelOf = ({to, isInRoom}: ChatMessage): Channel => ({id: to, isRoom: isInRoom});

/** What was said where, who has read how far, and who is online. */
export class Chats {
  /**
   * The chat server does no more than it must: it counts only the rooms that are named, and calls a message
   * otherwise than its author's device has.
   */
  isBare = false;
  readonly scripts: ChatScripts;
  private readonly listeners = new Set<(event: ChatEvent) => void>();
  private readonly byId = new Map<string, ChatMessage>();
  private readonly byClientId = new Map<string, ChatMessage>();
  private readonly lastSeen = new Map<string, string>();
  private readonly deviceCounts = new Map<string, number>();
  private conversations?: Map<string, ChatMessage[]>;
  private lastId = 0;

  constructor(private readonly world: World) {
    this.scripts = new ChatScripts(world, this);
  }

  /** Seeded when it is first read: most worlds of tests never chat. */
  private get archive(): Map<string, ChatMessage[]> {
    if (this.conversations) return this.conversations;
    this.conversations = new Map();
    for (const {from, channel, draft, time, isUnread, reactions} of seedChats(this.world)) {
      const message = this.store(from, channel, draft, time);
      message.reactions = new Map(reactions);
      if (isUnread) continue;
      const demoId = this.world.demoPlayer.id;
      this.markRead(
        demoId,
        channel.id === demoId ? {id: from, isRoom: false} : channel,
        message.id,
      );
    }
    return this.conversations;
  }

  onEvent(listener: (event: ChatEvent) => void): void {
    this.listeners.add(listener);
  }

  tell(event: ChatEvent): void {
    for (const listener of this.listeners) listener(event);
  }

  findRoom(id: string): Room | undefined {
    return findRoom(this.world, id);
  }

  /** A room that the player may be in. */
  roomOf(playerId: string, id: string): Room {
    const room = this.findRoom(id);
    if (!room) throw new Refusal(404, 'room_not_found', 'No such room');
    if (!room.admits(playerId)) throw new Refusal(403, 'not_a_member', 'Not a member of this room');
    return room;
  }

  /** Somebody has come to belong to a room, or no longer does. The newcomer is invited to it. */
  changeMembership(roomId: string, playerId: string, isMember: boolean): void {
    this.tell({type: 'membership', roomId, playerId, isMember});
  }

  cardOf(playerId: string) {
    const {avatar, nickname} = this.world.player(playerId);
    const n = nickname === NAMELESS ? undefined : nickname;
    return {a: avatar, n, h: this.scripts.isBusy(playerId) ? 'dnd' : 'chat'};
  }

  isOnline(playerId: string): boolean {
    const devices = this.deviceCounts.get(playerId);
    return devices === undefined ? this.scripts.isOnline(playerId) : devices > 0;
  }

  /** A device of the player has come or gone. */
  countDevice(playerId: string, change: 1 | -1): void {
    const wasOnline = this.isOnline(playerId);
    this.deviceCounts.set(playerId, (this.deviceCounts.get(playerId) ?? 0) + change);
    const isOnline = this.isOnline(playerId);
    if (isOnline !== wasOnline) this.tell({type: 'presence', playerId, isOnline});
    if (change > 0) this.scripts.wakeUp();
  }

  /** Oldest first. */
  messagesOf(playerId: string, channel: Channel): ChatMessage[] {
    if (channel.isRoom) this.roomOf(playerId, channel.id);
    return this.archive.get(keyOf(playerId, channel)) ?? [];
  }

  /** Every conversation of a player, and those of the named rooms that let them in; their teams unasked. */
  channelsOf(playerId: string, namedRooms: string[]): Channel[] {
    const peers = [...this.archive.keys()]
      .map(key => key.split(' '))
      .filter(pair => pair.includes(playerId))
      .map(pair => pair.find(id => id !== playerId) ?? playerId)
      .filter(id => !this.isBlocked(playerId, id));
    const teams = this.isBare ? [] : this.world.teams.of(playerId);
    const teamRooms = teams.map(({guid}) => roomIds.team(guid));
    const rooms = [...new Set([...namedRooms, ...teamRooms])].filter(id =>
      this.findRoom(id)?.admits(playerId),
    );
    return [...peers.map(id => ({id, isRoom: false})), ...rooms.map(id => ({id, isRoom: true}))];
  }

  countersOf(playerId: string, channel: Channel) {
    const messages = this.messagesOf(playerId, channel);
    const lastSeen = this.lastSeen.get(`${playerId} ${channel.id}`);
    const unread = messages.filter(({id, from}) => from !== playerId && id > (lastSeen ?? ''));
    const mentions = unread.filter(message => isMentioned(playerId, message)).length;
    return {unread: unread.length, mentions, lastSeen, last: messages.at(-1)};
  }

  markRead(playerId: string, channel: Channel, upToId: string): void {
    const key = `${playerId} ${channel.id}`;
    if (upToId > (this.lastSeen.get(key) ?? '')) this.lastSeen.set(key, upToId);
  }

  /** A message that a device sends again under its id is kept once. */
  post(from: string, channel: Channel, draft: Draft): {message: ChatMessage; isNew: boolean} {
    this.requireVoice(from, channel);
    const known = draft.clientId && this.byClientId.get(`${from} ${draft.clientId}`);
    if (known) return {message: known, isNew: false};
    const image = draft.uploadId ? this.imageOf(from, draft.uploadId) : draft.image;
    const message = this.store(from, channel, {...draft, image}, this.world.now());
    this.tell({type: 'message', message});
    this.scripts.hear(message);
    return {message, isNew: true};
  }

  type(playerId: string, channel: Channel): void {
    this.requireVoice(playerId, channel);
    this.tell({type: 'typing', playerId, channel});
  }

  react(playerId: string, messageId: string, emoji: string, isAdded: boolean): void {
    const message = this.readable(playerId, messageId);
    const earlier = message.reactions.get(emoji) ?? [];
    if (earlier.includes(playerId) === isAdded) return;
    const now = isAdded ? [...earlier, playerId] : earlier.filter(id => id !== playerId);
    if (now.length) message.reactions.set(emoji, now);
    else message.reactions.delete(emoji);
    this.tell({type: 'reaction', message, playerId, emoji, isAdded});
  }

  remove(playerId: string, messageId: string): void {
    const message = this.readable(playerId, messageId);
    const isAllowed =
      message.from === playerId ||
      (message.isInRoom && this.roomOf(playerId, message.to).mayDeleteAny(playerId));
    if (!isAllowed) throw new Refusal(403, 'not_your_message');
    const messages = this.archive.get(keyOf(message.from, channelOf(message)));
    messages?.splice(messages.indexOf(message), 1);
    this.byId.delete(messageId);
    this.tell({type: 'removed', message});
  }

  private isBlocked(playerId: string, otherId: string): boolean {
    return this.world.blocks.has(playerId, otherId);
  }

  private requireVoice(playerId: string, {id, isRoom}: Channel): void {
    if (isRoom) this.roomOf(playerId, id);
    else if (this.isBlocked(this.world.player(id).id, playerId)) throw new Refusal(403, 'blocked');
  }

  private readable(playerId: string, messageId: string): ChatMessage {
    const message = this.byId.get(messageId);
    if (message?.isInRoom) this.roomOf(playerId, message.to);
    else if (!message || ![message.from, message.to].includes(playerId)) {
      throw new Refusal(404, 'message_not_found');
    }
    return message;
  }

  private imageOf(playerId: string, id: string): ChatMessage['image'] {
    if (this.world.files.read(id).ownerId !== playerId) throw new Refusal(403, 'not_your_file');
    return {id, src: `${this.world.url}/storage/${id}`, sensitive: false};
  }

  private store(from: string, channel: Channel, draft: Draft, time: number): ChatMessage {
    const {archive} = this;
    const {clientId, body, references = [], image, extras} = draft;
    this.lastId = Math.max(this.lastId + 1, time * 1000);
    const message: ChatMessage = {
      id: String(this.lastId),
      clientId,
      echoId: this.isBare ? `echo-${this.lastId}` : clientId,
      from,
      to: channel.id,
      isInRoom: channel.isRoom,
      body,
      references,
      image,
      extras,
      reactions: new Map(),
    };
    const key = keyOf(from, channel);
    if (!archive.get(key)?.push(message)) archive.set(key, [message]);
    this.byId.set(message.id, message);
    if (clientId) this.byClientId.set(`${from} ${clientId}`, message);
    return message;
  }
}
