import logger from '#/core/log/logger';
import {clientTimeNow} from '#/core/time/clock';
import {makeDecayer} from '#/core/time/decayer';

type Message = unknown;
type Handler = (message: Message) => void;

interface Binding {
  channel: string;
  /** None: every event of the channel. */
  event?: string;
  handler: Handler;
}

type State = 'connecting' | 'ready' | 'waiting' | 'refused' | 'closed';

const PING_INTERVAL_MS = 25_000;
const ANSWER_LIMIT_MS = 10_000;
/** The loss of a session that held so long is no sign of a server in trouble. */
const STABLE_AFTER_MS = 60_000;
// A found match waits half a minute for its players; nobody may stay away for as long as that.
const reconnectDelay = makeDecayer({size: 500, decay: 2, maxSize: 8000});

export interface ClientOptions {
  /**
   * Called each time the session is up and everything is bound. It comes late when it was lost, or
   * not to be had at first: events of that time are gone.
   */
  onReady?: (isLate: boolean) => void;
  /** Called when the service no longer takes a token with which the session was up before. */
  onTokenEnded?: () => void;
}

/**
 * One session with the realtime service (see protocol.md). It keeps itself alive, comes back by
 * itself when the connection is lost, and then binds again whatever is bound.
 */
export class Client {
  private state: State = 'connecting';
  private socket?: WebSocket;
  private failures = 0;
  private readySince = 0;
  private timer?: ReturnType<typeof setTimeout>;
  private isPinged = false;
  private isStarting = false;
  private readonly bindings = new Set<Binding>();
  private readonly session: Promise<void>;
  private settleSession!: {resolve: () => void; reject: (error: Error) => void};

  constructor(
    private readonly url: string,
    private readonly auth: string,
    private readonly options: ClientOptions = {},
  ) {
    this.session = new Promise((resolve, reject) => {
      this.settleSession = {resolve, reject};
    });
    // Whoever waits hears of a failure; nobody has to wait.
    this.session.catch(() => undefined);
    this.connect();
  }

  /** Settles when the session is first up; fails when it is refused, or closed before. */
  waitSession(): Promise<void> {
    return this.session;
  }

  isReady(): boolean {
    return this.state === 'ready';
  }

  close(): void {
    if (this.state === 'closed') return;
    this.end('closed', 'client is closed');
  }

  /** The phone or its network is back: proves the connection now, or tries again without waiting. */
  wake(): void {
    if (this.state === 'ready') this.ping();
    if (this.state !== 'waiting') return;
    clearTimeout(this.timer);
    this.connect();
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
    if (this.state === 'ready') this.socket?.send(JSON.stringify({type, channel, event}));
  }

  private connect(): void {
    this.state = 'connecting';
    let socket: WebSocket;
    try {
      socket = new WebSocket(this.url);
    } catch (error) {
      this.end('refused', `bad address: ${error}`);
      return;
    }
    this.socket = socket;
    this.expectAnswer();
    socket.onopen = () => {
      // Android goes on opening one that was closed before it was up.
      if (socket !== this.socket) socket.close();
      else socket.send(JSON.stringify({type: 'auth', auth: this.auth}));
    };
    socket.onmessage = ({data}) => {
      if (socket === this.socket) this.receive(String(data));
    };
    socket.onclose = () => {
      if (socket === this.socket) this.reconnect();
    };
    socket.onerror = () => undefined;
  }

  private receive(data: string): void {
    const frame = parseFrame(data);
    if (this.state === 'ready') this.schedulePing();
    if (frame?.type === 'ready') this.start();
    else if (frame?.type === 'pong') this.finishStart();
    else if (frame?.type === 'refused') {
      this.end('refused', `session refused: ${frame.reason}`);
      if (this.readySince) this.options.onTokenEnded?.();
    } else if (frame?.type === 'push') this.deliver(frame);
  }

  private start(): void {
    this.state = 'ready';
    this.readySince = clientTimeNow();
    this.schedulePing();
    const bound = new Map([...this.bindings].map(b => [`${b.channel}/${b.event ?? ''}`, b]));
    for (const binding of bound.values()) this.send('bind', binding);
    this.settleSession.resolve();
    // Frames are read in order, so the answer says that all of these are bound: whatever is fetched
    // from then on misses nothing.
    this.isStarting = true;
    this.ping();
  }

  private finishStart(): void {
    if (!this.isStarting) return;
    this.isStarting = false;
    this.options.onReady?.(this.failures > 0);
  }

  private deliver({channel, event, message}: PushFrame): void {
    for (const binding of [...this.bindings]) {
      const isMeant = !binding.event || binding.event === event;
      if (binding.channel !== channel || !isMeant) continue;
      try {
        binding.handler(message);
      } catch (error) {
        // A message that one listener can't read must not end the app, nor keep others from theirs.
        logger.error(error);
      }
    }
  }

  private schedulePing(): void {
    this.isPinged = false;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.ping(), PING_INTERVAL_MS);
  }

  private ping(): void {
    // The first one's answer is due as before, however often somebody asks.
    if (this.isPinged) return;
    this.isPinged = true;
    this.socket?.send(JSON.stringify({type: 'ping'}));
    this.expectAnswer();
  }

  /** A connection that has silently died answers nothing: it is given up after a while. */
  private expectAnswer(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.reconnect(), ANSWER_LIMIT_MS);
  }

  private reconnect(): void {
    if (this.state === 'closed' || this.state === 'refused') return;
    const hasHeld = this.state === 'ready' && clientTimeNow() - this.readySince > STABLE_AFTER_MS;
    if (hasHeld) this.failures = 0;
    this.dropSocket();
    this.state = 'waiting';
    // The random half keeps all the phones of a region from coming back in one moment.
    const delay = reconnectDelay(this.failures++) * (0.5 + Math.random() / 2);
    this.timer = setTimeout(() => this.connect(), delay);
  }

  private end(state: 'refused' | 'closed', reason: string): void {
    this.state = state;
    this.dropSocket();
    this.settleSession.reject(new Error(reason));
  }

  private dropSocket(): void {
    clearTimeout(this.timer);
    const {socket} = this;
    this.socket = undefined;
    socket?.close();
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
    return this.keep(this.client.bind({channel, event, handler}));
  }

  bindGlobal(channel: string, handler: Handler): () => void {
    return this.keep(this.client.bind({channel, handler}));
  }

  disconnect(): void {
    for (const unbind of this.unbinds) unbind();
    this.unbinds.clear();
  }

  private keep(unbind: () => void): () => void {
    this.unbinds.add(unbind);
    return () => {
      this.unbinds.delete(unbind);
      unbind();
    };
  }
}
