import {type Nickname, playerId} from '#sandbox/world/story';
import {clock} from './clock';
import type {Answer, Device, Request} from './device';
import type {Caller, Line, Network, WebSocketEvents} from './network';

/** What the judges need of a running app, whether it is drawn or not. */
export interface App {
  store: {getState(): object; dispatch(action: unknown): unknown};
  signIn(username: string, password: string): void;
  /** Tells new views how large they are, if there are any. */
  layOut?(): boolean;
  /** Takes along what would outlive it in this process. */
  leave?(): void;
}

/** Where the app keeps it in the keychain. */
const LOGIN = 'refresh_token';

/** One start of the app on a phone, until it is ended. */
class Life implements Caller {
  isAsleep = false;
  isOver = false;
  readonly lines = new Set<Line>();
  constructor(private readonly phone: Phone<App>) {}
  get name() {
    return this.phone.name;
  }
  get isOnline() {
    return this.phone.isOnline;
  }
  get clockError() {
    return this.phone.clockError;
  }
  onRejected() {
    this.phone.endLogin();
  }
}

/** A phone with its disk, its clock and its place in the network, and the app on it. */
export class Phone<A extends App = App> {
  readonly disk = new Map<string, string>();
  readonly keychain = new Map<string, string>();
  /** What the app has reported as an error. */
  readonly reports: string[] = [];
  isOnline = true;
  clockError = 0;
  /** The one that the service has turned down, or that the player has signed out of. */
  private endedLogin?: string;
  app!: A;
  life = new Life(this);
  private fellAsleepAt = 0;
  private readonly stateListeners = new Set<(state: string) => void>();
  private readonly networkListeners = new Set<(isOnline: boolean) => void>();

  constructor(
    readonly name: string,
    public nickname: Nickname,
    readonly network: Network,
    private readonly boot: (device: Device) => A,
  ) {}

  get playerId() {
    return playerId(this.nickname);
  }

  get state() {
    return this.app.store.getState() as ReturnType<A['store']['getState']>;
  }

  /** Something that the app does by itself or the player on it. */
  does<T>(act: (app: A) => T): Promise<Awaited<T>> {
    return clock.perform(this.life, () => act(this.app));
  }

  async dispatch(action: unknown): Promise<void> {
    await this.does(({store}) => store.dispatch(action));
  }

  /** Lets the app draw what has come. */
  async draw(): Promise<void> {
    const isRunning = () => !this.life.isAsleep && !this.life.isOver;
    // Some screens draw something new for ever.
    for (
      let turn = 0;
      turn < 20 && isRunning() && (await this.does(app => app.layOut?.()));
      turn++
    ) {
      await clock.pass(100);
    }
  }

  async start(): Promise<void> {
    const life = new Life(this);
    this.life = life;
    this.stateListeners.clear();
    this.networkListeners.clear();
    const device: Device = {
      pushToken: `push token of ${this.name}`,
      disk: this.disk,
      keychain: this.keychain,
      search: () => new Promise(resolve => clock.after(this.network.lag(), resolve, life)),
      appState: () => (life.isAsleep ? 'background' : 'active'),
      onAppState: listener => subscribe(this.stateListeners, listener),
      onNetwork: listener => {
        clock.after(5, () => listener(this.isOnline), life);
        return subscribe(this.networkListeners, listener);
      },
      ask: (request: Request): Promise<Answer> => this.network.ask(life, request),
      report: (subject, details) => this.reports.push(`${subject} ${JSON.stringify(details)}`),
    };
    await clock.perform(life, () => {
      this.app = this.boot(device);
    });
  }

  /** The system ends the app. What is on its disk stays. */
  async end(): Promise<void> {
    for (const line of this.life.lines) line.cut();
    this.life.isOver = true;
    await this.does(app => app.leave?.());
  }

  async restart(): Promise<void> {
    await this.end();
    await this.start();
  }

  endLogin(): void {
    this.endedLogin = this.keychain.get(LOGIN) ?? this.endedLogin ?? '';
  }

  /** It has ended by right, and no other has taken its place yet. */
  get isRejected(): boolean {
    const login = this.keychain.get(LOGIN);
    return this.endedLogin !== undefined && (!login || login === this.endedLogin);
  }

  /** Somebody types their password, after the last login has ended. */
  async signIn(nickname = this.nickname): Promise<void> {
    this.nickname = nickname;
    const {world} = this.network.platform;
    const {email} = world.player(this.playerId);
    await this.does(app => app.signIn(email, world.password));
  }

  async sleep(): Promise<void> {
    if (this.life.isAsleep) return;
    await this.does(() => tellAll(this.stateListeners, 'background'));
    this.life.isAsleep = true;
    this.fellAsleepAt = clock.now();
  }

  async wake(): Promise<void> {
    if (!this.life.isAsleep) return;
    clock.delayTimers(this.life, clock.now() - this.fellAsleepAt);
    this.life.isAsleep = false;
    await this.does(() => tellAll(this.stateListeners, 'active'));
    await this.setOnline(this.isOnline);
  }

  async setOnline(isOnline: boolean, isNoticed = true): Promise<void> {
    this.isOnline = isOnline;
    if (!isOnline) this.cutLines(!isNoticed);
    if (isNoticed && !this.life.isAsleep) {
      await this.does(() => tellAll(this.networkListeners, isOnline));
    }
  }

  cutLines(isHalfOpen = false): void {
    for (const line of this.life.lines) line.cut(isHalfOpen);
    this.life.lines.clear();
  }
}

function subscribe<L>(listeners: Set<L>, listener: L) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function tellAll<T>(listeners: Set<(value: T) => void>, value: T): void {
  for (const listener of [...listeners]) listener(value);
}

/** Sockets for whichever app opens them. Calls have their own way; only analytics would fetch. */
export function giveSockets(networkOf: () => Network): void {
  class PhoneSocket implements WebSocketEvents {
    onopen?: () => void;
    onmessage?: (event: {data: string}) => void;
    onclose?: () => void;
    private readonly line: ReturnType<Network['connect']>;
    constructor(url: string) {
      this.line = networkOf().connect(clock.running() as Life, url, this);
    }
    send = (frame: string) => this.line.send(frame);
    close = () => this.line.close();
  }
  const fetch = () => Promise.reject(new TypeError('Network request failed'));
  Object.assign(globalThis, {WebSocket: PhoneSocket, fetch});
}
