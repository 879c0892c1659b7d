import type {Element} from '../chat/xml';
import {HttpError} from '../http';
import {type ChatRoom, findRoom, roomIds} from './chatRooms';
import {createSeededMessages} from './chatSeed';
import {ScriptedChatPlayers} from './scriptedChatPlayers';
import type {Nickname} from './story';
import type {World} from './world';

/** Identifies a chat room or, in a direct chat, the other player. */
export interface Channel {
  id: string;
  isRoom: boolean;
}

export interface ChatMessage {
  /** Unix time in microseconds, which has 16 digits. Newer messages always have higher IDs. */
  id: string;
  /** The ID that the sender's device gave the message. */
  clientId?: string;
  /** The ID that the sender gets back from a room. Some chat servers replace `clientId`. */
  echoId?: string;
  from: string;
  to: string;
  isInRoom: boolean;
  body: string;
  references: {uri: string; begin: number; end: number}[];
  image?: {id: string; src: string; sensitive: boolean};
  /** Other XML elements of the message. The server forwards them without interpreting them. */
  extras?: Element[];
  /** The IDs of the players who reacted, by emoji. */
  reactions: Map<string, string[]>;
}

export type MessageDraft = Pick<ChatMessage, 'body'> &
  Partial<Pick<ChatMessage, 'clientId' | 'references' | 'image' | 'extras'>> & {uploadId?: string};

export type ChatEvent =
  | {type: 'message' | 'removed'; message: ChatMessage}
  | {type: 'typing'; playerId: string; channel: Channel}
  | {type: 'reaction'; message: ChatMessage; playerId: string; emoji: string; isAdded: boolean}
  | {type: 'presence'; playerId: string; isOnline: boolean}
  | {type: 'membership'; roomId: string; playerId: string; isMember: boolean}
  | {type: 'block'; playerId: string; blockedId: string};

/** The chat server has no name for this player, to test how the app handles missing names. */
const NAMELESS_PLAYER: Nickname = 'halfmoon';

export const toTimestamp = (id: string): string =>
  new Date(Number(id.slice(0, -3))).toISOString().replace('Z', `${id.slice(-3)}Z`);

/**
 * Converts a timestamp to a message ID. A timestamp without microseconds gets the highest ID of its
 * millisecond, so that all messages of that millisecond are included.
 */
export function getIdFromTimestamp(timestamp: string): string {
  const ms = Date.parse(timestamp);
  if (Number.isNaN(ms)) throw new HttpError(400, 'invalid_time');
  return `${ms}${/\.\d{3}(\d{3})Z$/.exec(timestamp)?.[1] ?? '999'}`;
}

export const isMentioned = (playerId: string, {references}: ChatMessage): boolean =>
  references.some(({uri}) => uri.startsWith('room:') || uri.startsWith(`xmpp:${playerId}@`));

const getConversationKey = (playerId: string, {id, isRoom}: Channel) =>
  isRoom ? id : [playerId, id].sort().join(' ');

const getChannel = ({to, isInRoom}: ChatMessage): Channel => ({id: to, isRoom: isInRoom});

/** Chat messages, read markers and presence. */
export class Chats {
  /**
   * Makes the chat server do only what the protocol requires. For example, it then replaces the IDs
   * of sent messages and counts unread messages only in rooms that the request names.
   */
  isMinimal = false;
  readonly scriptedPlayers: ScriptedChatPlayers;
  private readonly listeners = new Set<(event: ChatEvent) => void>();
  private readonly messagesById = new Map<string, ChatMessage>();
  private readonly messagesByClientId = new Map<string, ChatMessage>();
  private readonly lastReadIds = new Map<string, string>();
  private readonly deviceCounts = new Map<string, number>();
  private cachedConversations?: Map<string, ChatMessage[]>;
  private lastId = 0;

  constructor(private readonly world: World) {
    this.scriptedPlayers = new ScriptedChatPlayers(world, this);
  }

  /** The initial messages are created on first access, because most tests never use the chat. */
  private get messagesByConversation(): Map<string, ChatMessage[]> {
    if (this.cachedConversations) return this.cachedConversations;
    this.cachedConversations = new Map();
    for (const {from, channel, draft, time, isUnread, reactions} of createSeededMessages(
      this.world,
    )) {
      const message = this.storeMessage(from, channel, draft, time);
      message.reactions = new Map(reactions);
      if (isUnread) continue;
      const demoId = this.world.demoPlayer.id;
      this.markAsRead(
        demoId,
        channel.id === demoId ? {id: from, isRoom: false} : channel,
        message.id,
      );
    }
    return this.cachedConversations;
  }

  onEvent(listener: (event: ChatEvent) => void): void {
    this.listeners.add(listener);
  }

  emit(event: ChatEvent): void {
    for (const listener of this.listeners) listener(event);
  }

  findRoom(id: string): ChatRoom | undefined {
    return findRoom(this.world, id);
  }

  /** Returns a room, or throws an error if the player isn't a member. */
  requireRoom(playerId: string, id: string): ChatRoom {
    const room = this.findRoom(id);
    if (!room) throw new HttpError(404, 'room_not_found', 'No such room');
    if (!room.hasMember(playerId))
      throw new HttpError(403, 'not_a_member', 'Not a member of this room');
    return room;
  }

  /** Notifies the room that a player has joined or left, and sends new members an invitation. */
  changeMembership(roomId: string, playerId: string, isMember: boolean): void {
    this.emit({type: 'membership', roomId, playerId, isMember});
  }

  getVCard(playerId: string) {
    const {avatar, nickname} = this.world.getPlayer(playerId);
    const n = nickname === NAMELESS_PLAYER ? undefined : nickname;
    return {a: avatar, n, h: this.scriptedPlayers.isBusy(playerId) ? 'dnd' : 'chat'};
  }

  isOnline(playerId: string): boolean {
    const devices = this.deviceCounts.get(playerId);
    return devices === undefined ? this.scriptedPlayers.isOnline(playerId) : devices > 0;
  }

  /** Called when one of the player's devices connects or disconnects. */
  changeDeviceCount(playerId: string, change: 1 | -1): void {
    const wasOnline = this.isOnline(playerId);
    this.deviceCounts.set(playerId, (this.deviceCounts.get(playerId) ?? 0) + change);
    const isOnline = this.isOnline(playerId);
    if (isOnline !== wasOnline) this.emit({type: 'presence', playerId, isOnline});
    if (change > 0) this.scriptedPlayers.start();
  }

  /** Returns the messages of a chat, oldest first. */
  getMessages(playerId: string, channel: Channel): ChatMessage[] {
    if (channel.isRoom) this.requireRoom(playerId, channel.id);
    return this.messagesByConversation.get(getConversationKey(playerId, channel)) ?? [];
  }

  /** Returns the player's direct chats, team rooms, and the named rooms that they belong to. */
  getChannels(playerId: string, namedRooms: string[]): Channel[] {
    const peerIds = [...this.messagesByConversation.keys()]
      .map(key => key.split(' '))
      .filter(pair => pair.includes(playerId))
      .map(participantIds => participantIds.find(id => id !== playerId) ?? playerId)
      .filter(id => !this.isBlocked(playerId, id));
    const teams = this.isMinimal ? [] : this.world.teams.getJoinedTeams(playerId);
    const teamRooms = teams.map(({guid}) => roomIds.team(guid));
    const rooms = [...new Set([...namedRooms, ...teamRooms])].filter(id =>
      this.findRoom(id)?.hasMember(playerId),
    );
    return [...peerIds.map(id => ({id, isRoom: false})), ...rooms.map(id => ({id, isRoom: true}))];
  }

  getCounters(playerId: string, channel: Channel) {
    const messages = this.getMessages(playerId, channel);
    const lastSeen = this.lastReadIds.get(`${playerId} ${channel.id}`);
    const unread = messages.filter(({id, from}) => from !== playerId && id > (lastSeen ?? ''));
    const mentions = unread.filter(message => isMentioned(playerId, message)).length;
    return {unread: unread.length, mentions, lastSeen, last: messages.at(-1)};
  }

  markAsRead(playerId: string, channel: Channel, upToId: string): void {
    const key = `${playerId} ${channel.id}`;
    if (upToId > (this.lastReadIds.get(key) ?? '')) this.lastReadIds.set(key, upToId);
  }

  /** Sends a message. If `clientId` was already used, returns the existing message instead. */
  sendMessage(
    from: string,
    channel: Channel,
    draft: MessageDraft,
  ): {message: ChatMessage; isNew: boolean} {
    this.requireWriteAccess(from, channel);
    const existingMessage =
      draft.clientId && this.messagesByClientId.get(`${from} ${draft.clientId}`);
    if (existingMessage) return {message: existingMessage, isNew: false};
    const image = draft.uploadId ? this.getUploadedImage(from, draft.uploadId) : draft.image;
    const message = this.storeMessage(from, channel, {...draft, image}, this.world.now());
    this.emit({type: 'message', message});
    this.scriptedPlayers.replyTo(message);
    return {message, isNew: true};
  }

  sendTyping(playerId: string, channel: Channel): void {
    this.requireWriteAccess(playerId, channel);
    this.emit({type: 'typing', playerId, channel});
  }

  setReaction(playerId: string, messageId: string, emoji: string, isAdded: boolean): void {
    const message = this.requireReadableMessage(playerId, messageId);
    const previousPlayerIds = message.reactions.get(emoji) ?? [];
    if (previousPlayerIds.includes(playerId) === isAdded) return;
    const playerIds = isAdded
      ? [...previousPlayerIds, playerId]
      : previousPlayerIds.filter(id => id !== playerId);
    if (playerIds.length) message.reactions.set(emoji, playerIds);
    else message.reactions.delete(emoji);
    this.emit({type: 'reaction', message, playerId, emoji, isAdded});
  }

  deleteMessage(playerId: string, messageId: string): void {
    const message = this.requireReadableMessage(playerId, messageId);
    const isAllowed =
      message.from === playerId ||
      (message.isInRoom && this.requireRoom(playerId, message.to).canDeleteAnyMessage(playerId));
    if (!isAllowed) throw new HttpError(403, 'not_your_message');
    const messages = this.messagesByConversation.get(
      getConversationKey(message.from, getChannel(message)),
    );
    messages?.splice(messages.indexOf(message), 1);
    this.messagesById.delete(messageId);
    this.emit({type: 'removed', message});
  }

  private isBlocked(playerId: string, otherId: string): boolean {
    return this.world.blocks.hasBlocked(playerId, otherId);
  }

  private requireWriteAccess(playerId: string, {id, isRoom}: Channel): void {
    if (isRoom) this.requireRoom(playerId, id);
    else if (this.isBlocked(this.world.getPlayer(id).id, playerId))
      throw new HttpError(403, 'blocked');
  }

  private requireReadableMessage(playerId: string, messageId: string): ChatMessage {
    const message = this.messagesById.get(messageId);
    if (message?.isInRoom) this.requireRoom(playerId, message.to);
    else if (!message || ![message.from, message.to].includes(playerId)) {
      throw new HttpError(404, 'message_not_found');
    }
    return message;
  }

  private getUploadedImage(playerId: string, id: string): ChatMessage['image'] {
    if (this.world.files.read(id).ownerId !== playerId) throw new HttpError(403, 'not_your_file');
    return {id, src: `${this.world.url}/storage/${id}`, sensitive: false};
  }

  private storeMessage(
    from: string,
    channel: Channel,
    draft: MessageDraft,
    time: number,
  ): ChatMessage {
    const {messagesByConversation} = this;
    const {clientId, body, references = [], image, extras} = draft;
    this.lastId = Math.max(this.lastId + 1, time * 1000);
    const message: ChatMessage = {
      id: String(this.lastId),
      clientId,
      echoId: this.isMinimal ? `echo-${this.lastId}` : clientId,
      from,
      to: channel.id,
      isInRoom: channel.isRoom,
      body,
      references,
      image,
      extras,
      reactions: new Map(),
    };
    const key = getConversationKey(from, channel);
    if (!messagesByConversation.get(key)?.push(message)) messagesByConversation.set(key, [message]);
    this.messagesById.set(message.id, message);
    if (clientId) this.messagesByClientId.set(`${from} ${clientId}`, message);
    return message;
  }
}
