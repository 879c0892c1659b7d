import {getPlayerId, type Nickname} from '#sandbox/world/story';
import {clock} from './clock';
import type {Device, DeviceRequest, DeviceResponse} from './device';
import type {NetworkClient, SimulatedNetwork, SocketConnection, WebSocketEvents} from './network';

/** What the simulation needs to know about a running app, with or without visible components. */
export interface SimulatedApp {
  store: {getState(): object; dispatch(action: unknown): unknown};
  signIn(username: string, password: string): void;
  /** Reports a size to new views. Returns whether there were any new views. */
  triggerLayout?(): boolean;
  /** Removes everything that would stay in memory after the app has ended. */
  unmount?(): void;
}

/** The key under which the app stores the refresh token in the keychain. */
const LOGIN_KEY = 'refresh_token';

/** A process of the app. Each start of the app creates a new process. */
class RunningApp implements NetworkClient {
  isAsleep = false;
  hasEnded = false;
  readonly connections = new Set<SocketConnection>();
  constructor(private readonly phone: SimulatedPhone<SimulatedApp>) {}
  get name() {
    return this.phone.name;
  }
  get isOnline() {
    return this.phone.isOnline;
  }
  get clockOffsetMs() {
    return this.phone.clockOffsetMs;
  }
  onRejected() {
    this.phone.rejectLogin();
  }
}

/** A simulated phone with its storage, clock and network connection, and the app running on it. */
export class SimulatedPhone<A extends SimulatedApp = SimulatedApp> {
  readonly disk = new Map<string, string>();
  readonly keychain = new Map<string, string>();
  /** All errors that the app has sent to the crash reporter. */
  readonly reports: string[] = [];
  isOnline = true;
  clockOffsetMs = 0;
  /** The refresh token that the service has rejected, or with which the player has signed out. */
  private rejectedLogin?: string;
  app!: A;
  process = new RunningApp(this);
  private fellAsleepAt = 0;
  private readonly stateListeners = new Set<(state: string) => void>();
  private readonly networkListeners = new Set<(isOnline: boolean) => void>();

  constructor(
    readonly name: string,
    public nickname: Nickname,
    readonly network: SimulatedNetwork,
    private readonly startApp: (device: Device) => A,
  ) {}

  get playerId() {
    return getPlayerId(this.nickname);
  }

  get state() {
    return this.app.store.getState() as ReturnType<A['store']['getState']>;
  }

  /** Runs a callback in the process of the app, and waits until the app has nothing more to do. */
  run<T>(callback: (app: A) => T): Promise<Awaited<T>> {
    return clock.runInProcess(this.process, () => callback(this.app));
  }

  async dispatch(action: unknown): Promise<void> {
    await this.run(({store}) => store.dispatch(action));
  }

  /** Lets the app render until there are no more new views. */
  async waitForLayout(): Promise<void> {
    const isRunning = () => !this.process.isAsleep && !this.process.hasEnded;
    // Limit the number of turns, because some screens never stop rendering new views.
    for (
      let turn = 0;
      turn < 20 && isRunning() && (await this.run(app => app.triggerLayout?.()));
      turn++
    ) {
      await clock.advance(100);
    }
  }

  async start(): Promise<void> {
    const process = new RunningApp(this);
    this.process = process;
    this.stateListeners.clear();
    this.networkListeners.clear();
    const device: Device = {
      pushToken: `push token of ${this.name}`,
      disk: this.disk,
      keychain: this.keychain,
      waitForStorage: () =>
        new Promise(resolve => clock.setTimer(this.network.getLatency(), resolve, process)),
      getAppState: () => (process.isAsleep ? 'background' : 'active'),
      onAppStateChange: listener => subscribe(this.stateListeners, listener),
      onConnectivityChange: listener => {
        clock.setTimer(5, () => listener(this.isOnline), process);
        return subscribe(this.networkListeners, listener);
      },
      sendRequest: (request: DeviceRequest): Promise<DeviceResponse> =>
        this.network.sendRequest(process, request),
      reportError: (subject, details) => this.reports.push(`${subject} ${JSON.stringify(details)}`),
    };
    await clock.runInProcess(process, () => {
      this.app = this.startApp(device);
    });
  }

  /** Ends the app as the phone's system does. The data on the disk remains. */
  async end(): Promise<void> {
    for (const connection of this.process.connections) connection.disconnect();
    this.process.hasEnded = true;
    await this.run(app => app.unmount?.());
  }

  async restart(): Promise<void> {
    await this.end();
    await this.start();
  }

  rejectLogin(): void {
    this.rejectedLogin = this.keychain.get(LOGIN_KEY) ?? this.rejectedLogin ?? '';
  }

  /** Whether the player must sign in again, because the stored refresh token was rejected. */
  get isLoginRejected(): boolean {
    const login = this.keychain.get(LOGIN_KEY);
    return this.rejectedLogin !== undefined && (!login || login === this.rejectedLogin);
  }

  /** Signs in with the player's password. */
  async signIn(nickname = this.nickname): Promise<void> {
    this.nickname = nickname;
    const {world} = this.network.platform;
    const {email} = world.getPlayer(this.playerId);
    await this.run(app => app.signIn(email, world.password));
  }

  async sleep(): Promise<void> {
    if (this.process.isAsleep) return;
    await this.run(() => notifyAll(this.stateListeners, 'background'));
    this.process.isAsleep = true;
    this.fellAsleepAt = clock.now();
  }

  async wake(): Promise<void> {
    if (!this.process.isAsleep) return;
    clock.delayTimers(this.process, clock.now() - this.fellAsleepAt);
    this.process.isAsleep = false;
    await this.run(() => notifyAll(this.stateListeners, 'active'));
    await this.setOnline(this.isOnline);
  }

  async setOnline(isOnline: boolean, isNoticed = true): Promise<void> {
    this.isOnline = isOnline;
    if (!isOnline) this.disconnect(!isNoticed);
    if (isNoticed && !this.process.isAsleep) {
      await this.run(() => notifyAll(this.networkListeners, isOnline));
    }
  }

  disconnect(isHalfOpen = false): void {
    for (const connection of this.process.connections) connection.disconnect(isHalfOpen);
    this.process.connections.clear();
  }
}

function subscribe<L>(listeners: Set<L>, listener: L) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function notifyAll<T>(listeners: Set<(value: T) => void>, value: T): void {
  for (const listener of [...listeners]) listener(value);
}

/**
 * Replaces the global `WebSocket` with a connection to the simulated network. `fetch` always fails,
 * because only analytics use it. The app's other requests go through `Device.sendRequest`.
 */
export function installWebSocket(getNetwork: () => SimulatedNetwork): void {
  class PhoneSocket implements WebSocketEvents {
    onopen?: () => void;
    onmessage?: (event: {data: string}) => void;
    onclose?: () => void;
    private readonly line: ReturnType<SimulatedNetwork['connect']>;
    constructor(url: string) {
      this.line = getNetwork().connect(clock.getRunningProcess() as RunningApp, url, this);
    }
    send = (frame: string) => this.line.send(frame);
    close = () => this.line.close();
  }
  const fetch = () => Promise.reject(new TypeError('Network request failed'));
  Object.assign(globalThis, {WebSocket: PhoneSocket, fetch});
}
