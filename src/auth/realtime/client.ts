import logger from '#/core/log/logger';
import {ReconnectingSocket} from '#/core/sockets/reconnectingSocket';

type Message = unknown;
type Handler = (message: Message) => void;

interface Binding {
  channel: string;
  /** If this is missing, the handler receives all events of the channel. */
  event?: string;
  handler: Handler;
}

export interface ClientOptions {
  /**
   * Called each time the session is ready and all bindings are active. `mayHaveMissedEvents` is
   * true if the connection was lost before, or if an earlier attempt to connect failed. Data must
   * then be refetched, because the server never sends missed events again.
   */
  onReady?: (mayHaveMissedEvents: boolean) => void;
  /** Called when the service rejects the token. The client keeps retrying with growing delays. */
  onRefused?: () => void;
}

/**
 * A session with the realtime service (see protocol.md). If the connection is lost, the client
 * reconnects and restores all bindings.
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
    // Prevents an unhandled rejection if nobody calls `waitSession`.
    this.session.catch(() => undefined);
    this.socket = new ReconnectingSocket({
      url,
      onOpen: () => this.socket.send(JSON.stringify({type: 'auth', auth})),
      onFrame: data => this.handleFrame(data),
      makePing: () => JSON.stringify({type: 'ping'}),
      onInvalidUrl: error => this.closeSession(`invalid address: ${error}`),
    });
    this.socket.connect();
  }

  /**
   * Resolves when the session is ready. Rejects if the service refuses the session, or if the
   * client is closed first.
   */
  waitSession(): Promise<void> {
    return this.session;
  }

  isReady(): boolean {
    return this.socket.isReady();
  }

  close(): void {
    this.closeSession('client is closed');
  }

  /**
   * Checks the connection with a ping, or reconnects immediately if the connection is lost. Call
   * this when the app returns to the foreground or the network is back.
   */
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
    // The server handles frames in order, so its response to this ping confirms that all bindings
    // are active.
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
        // An error in one handler must not crash the app. The other handlers must still receive the
        // message.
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

/** Keeps track of a connection's bindings, so that `disconnect` can remove all of them. */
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
