import {Refusal} from '../http';
import type {Channel, ChatMessage, Chats} from './chats';
import {playerId} from './story';
import type {World} from './world';

const ANSWERS = [
  'On my way, two minutes.',
  'Sounds good to me.',
  'Ha, fair enough :lit:',
  'One more after this one?',
  "Can't tonight, but tomorrow works.",
  'Same. That last round was rough.',
];
const EMOJIS = [':thumbs_up:', ':lit:'];
/** These two friends of the demo player come and go. */
const RESTLESS = [playerId('northwind'), playerId('kilo.byte')];

/** The players for whom nobody is signed in: they come online, type, answer and react. */
export class ChatScripts {
  /** Tests that count messages switch them off. */
  isOn = true;
  /** How long things take, in ms. */
  readonly pace = {read: 900, type: 2000, comeAndGo: 45_000};
  private readonly changed = new Map<string, boolean>();
  private readonly answering = new Set<string>();
  private isAwake = false;
  private turn = 0;

  constructor(
    private readonly world: World,
    private readonly chats: Chats,
  ) {}

  isOnline(id: string): boolean {
    const number = Number.parseInt(id.slice(-4), 16);
    const isOnlineAtFirst = this.world.players.has(id) ? number % 3 !== 1 : number % 5 === 0;
    return this.changed.get(id) ?? isOnlineAtFirst;
  }

  isBusy(id: string): boolean {
    return id === playerId('Ostrava');
  }

  setOnline(id: string, isOnline: boolean): void {
    const wasOnline = this.chats.isOnline(id);
    this.changed.set(id, isOnline);
    if (this.chats.isOnline(id) === wasOnline) return;
    this.chats.tell({type: 'presence', playerId: id, isOnline});
  }

  /** From the first device on there is somebody to see friends come and go. */
  wakeUp(): void {
    if (this.isAwake) return;
    this.isAwake = true;
    const comeOrGo = (round: number) =>
      this.world.after(this.pace.comeAndGo, () => {
        const id = RESTLESS[round % RESTLESS.length] as string;
        if (this.isOn) this.setOnline(id, !this.isOnline(id));
        comeOrGo(round + 1);
      });
    comeOrGo(0);
  }

  /** Somebody answers what a person writes: once, however many lines it comes in. */
  hear({id, from, to, isInRoom}: ChatMessage): void {
    if (!this.isOn || this.isScripted(from) || this.answering.has(to)) return;
    const listeners = isInRoom ? (this.chats.findRoom(to)?.memberIds ?? []).slice(0, 12) : [to];
    const able = listeners.filter(
      other => this.isScripted(other) && (!isInRoom || this.isOnline(other)),
    );
    const turn = this.turn++;
    const speaker = able[turn % able.length];
    if (!speaker) return;
    const channel: Channel = {id: isInRoom ? to : from, isRoom: isInRoom};
    const {read, type} = this.pace;
    this.answering.add(to);
    this.world.after(read + type, () => this.answering.delete(to));
    this.act(read, () => {
      this.setOnline(speaker, true);
      this.chats.type(speaker, channel);
      if (turn % 3 === 0) this.chats.react(speaker, id, EMOJIS[turn % 2] as string, true);
    });
    this.act(read + type, () =>
      this.chats.post(speaker, channel, {body: ANSWERS[turn % ANSWERS.length] as string}),
    );
  }

  private isScripted(id: string): boolean {
    return !this.world.logins.isSignedIn(id);
  }

  /** By then the message may be deleted or its author may have blocked them: they give up. */
  private act(ms: number, happen: () => void): void {
    this.world.after(ms, () => {
      try {
        if (this.isOn) happen();
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
      }
    });
  }
}
