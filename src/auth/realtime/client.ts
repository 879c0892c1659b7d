import logger from '#/core/log/logger';
import {ReconnectingSocket} from '#/core/sockets/reconnectingSocket';

type Message = unknown;
type Handler = (message: Message) => void;

interface Binding {
  channel: string;
  /** None: every event of the channel. */
  event?: string;
  handler: Handler;
}

export interface ClientOptions {
  /**
   * Called each time the session is up and everything is bound. It comes late when it was lost, or
   * not to be had at first: events of that time are gone.
   */
  onReady?: (mayHaveMissedEvents: boolean) => void;
  /** Called each time the service turns the token down. Meanwhile it is tried again, ever less often. */
  onRefused?: () => void;
}

/**
 * One session with the realtime service (see protocol.md). It keeps itself alive, comes back by
 * itself when the connection is lost, and then binds again whatever is bound.
 */
export class Client {
  private readonly socket: ReconnectingSocket;
  private isStarting = false;
  private readonly bindings = new Set<Binding>();
  private readonly session: Promise<void>;
  private settleSession!: {resolve: () => void; reject: (error: Error) => void};

  constructor(
    url: string,
    auth: string,
    private readonly options: ClientOptions = {},
  ) {
    this.session = new Promise((resolve, reject) => {
      this.settleSession = {resolve, reject};
    });
    // Whoever waits hears of a failure; nobody has to wait.
    this.session.catch(() => undefined);
    this.socket = new ReconnectingSocket({
      url,
      onOpen: () => this.socket.send(JSON.stringify({type: 'auth', auth})),
      onFrame: data => this.handleFrame(data),
      makePing: () => JSON.stringify({type: 'ping'}),
      onInvalidUrl: error => this.closeSession(`bad address: ${error}`),
    });
    this.socket.connect();
  }

  /** Settles when the session is first up; fails when it is refused or closed before. */
  waitSession(): Promise<void> {
    return this.session;
  }

  isReady(): boolean {
    return this.socket.isReady();
  }

  close(): void {
    this.closeSession('client is closed');
  }

  /** The phone or its network is back: proves the connection now, or tries again without waiting. */
  checkConnection(): void {
    this.socket.checkConnection();
  }

  bind(binding: Binding): () => void {
    const isFirst = !this.isBound(binding);
    this.bindings.add(binding);
    if (isFirst) this.send('bind', binding);
    return () => {
      if (this.bindings.delete(binding) && !this.isBound(binding)) this.send('unbind', binding);
    };
  }

  private isBound({channel, event}: Binding): boolean {
    return [...this.bindings].some(other => other.channel === channel && other.event === event);
  }

  private send(type: 'bind' | 'unbind', {channel, event}: Binding): void {
    if (this.isReady()) this.socket.send(JSON.stringify({type, channel, event}));
  }

  private handleFrame(data: string): void {
    const frame = parseFrame(data);
    if (frame?.type === 'ready') this.start();
    else if (frame?.type === 'pong') this.finishStart();
    else if (frame?.type === 'refused') {
      this.settleSession.reject(new Error(`session refused: ${frame.reason}`));
      this.socket.retryAfterRefusal();
      this.options.onRefused?.();
    } else if (frame?.type === 'push') this.notifyHandlers(frame);
  }

  private start(): void {
    this.socket.setReady();
    const uniqueBindings = new Map(
      [...this.bindings].map(b => [`${b.channel}/${b.event ?? ''}`, b]),
    );
    for (const binding of uniqueBindings.values()) this.send('bind', binding);
    this.settleSession.resolve();
    // Frames are read in order, so the answer says that all of these are bound: whatever is fetched
    // from then on misses nothing.
    this.isStarting = true;
    this.socket.ping();
  }

  private finishStart(): void {
    if (!this.isStarting) return;
    this.isStarting = false;
    this.options.onReady?.(this.socket.hasFailedBefore());
  }

  private notifyHandlers({channel, event, message}: PushFrame): void {
    for (const binding of [...this.bindings]) {
      const isMatchingEvent = !binding.event || binding.event === event;
      if (binding.channel !== channel || !isMatchingEvent) continue;
      try {
        binding.handler(message);
      } catch (error) {
        // A message that one listener can't read must not end the app, nor keep others from theirs.
        logger.error(error);
      }
    }
  }

  private closeSession(reason: string): void {
    this.socket.close();
    this.settleSession.reject(new Error(reason));
  }
}

interface PushFrame {
  type: 'push';
  channel: string;
  event: string;
  message: Message;
}

type Frame = PushFrame | {type: 'ready'} | {type: 'refused'; reason: string} | {type: 'pong'};

function parseFrame(data: string): Frame | undefined {
  try {
    return JSON.parse(data);
  } catch {
    return undefined;
  }
}

/** The publish/subscribe side of a session. */
export class PubSub {
  private readonly unbinds = new Set<() => void>();

  constructor(private readonly client: Client) {}

  bind(channel: string, event: string, handler: Handler): () => void {
    return this.trackUnbind(this.client.bind({channel, event, handler}));
  }

  bindGlobal(channel: string, handler: Handler): () => void {
    return this.trackUnbind(this.client.bind({channel, handler}));
  }

  disconnect(): void {
    for (const unbind of this.unbinds) unbind();
    this.unbinds.clear();
  }

  private trackUnbind(unbind: () => void): () => void {
    this.unbinds.add(unbind);
    return () => {
      this.unbinds.delete(unbind);
      unbind();
    };
  }
}
