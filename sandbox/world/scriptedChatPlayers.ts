import {HttpError} from '../http';
import type {Channel, ChatMessage, Chats} from './chats';
import {getPlayerId} from './story';
import type {World} from './world';

const REPLIES = [
  'On my way, two minutes.',
  'Sounds good to me.',
  'Ha, fair enough :lit:',
  'One more after this one?',
  "Can't tonight, but tomorrow works.",
  'Same. That last round was rough.',
];
const EMOJIS = [':thumbs_up:', ':lit:'];
/** The demo player's friends who keep going online and offline. */
const FRIENDS_WITH_CHANGING_PRESENCE = [getPlayerId('northwind'), getPlayerId('kilo.byte')];

/** Simulates players that nobody is signed in as. They go online, type, reply and react. */
export class ScriptedChatPlayers {
  /** Tests that count messages set this to `false`. */
  isEnabled = true;
  /** Delays in ms. */
  readonly delays = {read: 900, type: 2000, comeAndGo: 45_000};
  private readonly presenceOverrides = new Map<string, boolean>();
  private readonly channelsAwaitingReply = new Set<string>();
  private hasStarted = false;
  private replyCount = 0;

  constructor(
    private readonly world: World,
    private readonly chats: Chats,
  ) {}

  isOnline(id: string): boolean {
    const number = Number.parseInt(id.slice(-4), 16);
    const isInitiallyOnline = this.world.players.has(id) ? number % 3 !== 1 : number % 5 === 0;
    return this.presenceOverrides.get(id) ?? isInitiallyOnline;
  }

  isBusy(id: string): boolean {
    return id === getPlayerId('Ostrava');
  }

  setOnline(id: string, isOnline: boolean): void {
    const wasOnline = this.chats.isOnline(id);
    this.presenceOverrides.set(id, isOnline);
    if (this.chats.isOnline(id) === wasOnline) return;
    this.chats.emit({type: 'presence', playerId: id, isOnline});
  }

  /** Makes friends go online and offline. Called when the first device connects to the chat. */
  start(): void {
    if (this.hasStarted) return;
    this.hasStarted = true;
    const schedulePresenceChange = (round: number) =>
      this.world.setTimer(this.delays.comeAndGo, () => {
        const id = FRIENDS_WITH_CHANGING_PRESENCE[
          round % FRIENDS_WITH_CHANGING_PRESENCE.length
        ] as string;
        if (this.isEnabled) this.setOnline(id, !this.isOnline(id));
        schedulePresenceChange(round + 1);
      });
    schedulePresenceChange(0);
  }

  /** Makes a scripted player reply once, even if more messages arrive before the reply. */
  replyTo({id, from, to, isInRoom}: ChatMessage): void {
    if (!this.isEnabled || this.isScripted(from) || this.channelsAwaitingReply.has(to)) return;
    const recipientIds = isInRoom ? (this.chats.findRoom(to)?.memberIds ?? []).slice(0, 12) : [to];
    const availableIds = recipientIds.filter(
      other => this.isScripted(other) && (!isInRoom || this.isOnline(other)),
    );
    const replyNumber = this.replyCount++;
    const responderId = availableIds[replyNumber % availableIds.length];
    if (!responderId) return;
    const channel: Channel = {id: isInRoom ? to : from, isRoom: isInRoom};
    const {read, type} = this.delays;
    this.channelsAwaitingReply.add(to);
    this.world.setTimer(read + type, () => this.channelsAwaitingReply.delete(to));
    this.runLater(read, () => {
      this.setOnline(responderId, true);
      this.chats.sendTyping(responderId, channel);
      if (replyNumber % 3 === 0)
        this.chats.setReaction(responderId, id, EMOJIS[replyNumber % 2] as string, true);
    });
    this.runLater(read + type, () =>
      this.chats.sendMessage(responderId, channel, {
        body: REPLIES[replyNumber % REPLIES.length] as string,
      }),
    );
  }

  private isScripted(id: string): boolean {
    return !this.world.logins.isSignedIn(id);
  }

  /** Runs a callback later. Chat errors are ignored, because the message may be deleted by then. */
  private runLater(ms: number, callback: () => void): void {
    this.world.setTimer(ms, () => {
      try {
        if (this.isEnabled) callback();
      } catch (error) {
        if (!(error instanceof HttpError)) throw error;
      }
    });
  }
}
