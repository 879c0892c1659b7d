import logger from '#/core/log/logger';
import {getRefusedTokenDelay, makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';

/** What is spoken over a kept socket, and who wants to know how it fares. */
export interface SocketProtocol {
  url: string;
  subprotocol?: string;
  /** Is awaited before every attempt: the time to get a token. */
  prepare?(): Promise<unknown>;
  /** The socket is open: the protocol says its first word, and calls `setReady` when it is let in. */
  onOpen(): void;
  onFrame(data: string): void;
  /** A frame that the server answers. */
  makePing(): string;
  /** No attempt can ever work; none follows. */
  onInvalidUrl(error: unknown): void;
  /** The connection is lost, or wasn't made. The next attempt is at that time of the phone's clock. */
  onLost?(nextRetry: number): void;
  /** The connection may have died silently. Either `onConfirmed` or `onLost` follows. */
  onDoubtful?(): void;
  onConfirmed?(): void;
}

type State = 'closed' | 'connecting' | 'ready' | 'pinged' | 'doubtful' | 'waiting';

const PING_INTERVAL_MS = 25_000;
const DOUBT_AFTER_MS = 3000;
const RESPONSE_TIMEOUT_MS = 10_000;
/** The loss of a session that held so long is no sign of a server in trouble. */
const STABLE_AFTER_MS = 60_000;
// A found match waits half a minute for its players; nobody may stay away for as long as that.
const getReconnectDelay = makeDecayer({size: 500, decay: 2, maxSize: 8000});

/**
 * A WebSocket that keeps itself alive: it gives up a server that doesn't answer in time, and comes
 * back after a growing wait. Nothing that an earlier socket does is heard.
 */
export class ReconnectingSocket {
  private state: State = 'closed';
  private socket?: WebSocket;
  private preparation?: Promise<unknown>;
  private timer?: ReturnType<typeof setTimeout>;
  private failures = 0;
  private refusals = 0;
  private readySince = 0;
  private lastMessageAt = 0;

  constructor(private readonly protocol: SocketProtocol) {}

  isReady(): boolean {
    return this.state === 'ready' || this.state === 'pinged' || this.state === 'doubtful';
  }

  isDoubtful(): boolean {
    return this.state === 'doubtful';
  }

  /** Whether an attempt has failed or a connection was lost before this one. */
  hasFailedBefore(): boolean {
    return this.failures > 0;
  }

  /** Starts an attempt now, in place of whatever socket there is. */
  connect(): void {
    this.resetSocket('connecting');
    const preparation = this.protocol.prepare?.();
    this.preparation = preparation;
    if (!preparation) {
      this.open();
      return;
    }
    preparation.catch(logger.error).then(() => {
      if (preparation === this.preparation) this.open();
    });
  }

  close(): void {
    this.resetSocket('closed');
  }

  send(frame: string): void {
    this.socket?.send(frame);
  }

  /** A handshake has come a step further: the server has its full time for the next one. */
  restartResponseTimeout(): void {
    this.setTimer(RESPONSE_TIMEOUT_MS, () => this.retry());
  }

  setReady(): void {
    this.refusals = 0;
    this.readySince = clientTimeNow();
    this.markAlive();
  }

  /** The phone or its network is back: proves the connection now, or tries again without waiting. */
  checkConnection(): void {
    if (this.state === 'waiting') this.connect();
    else this.ping();
  }

  /** The first ping's answer is due as before, however often somebody asks. */
  ping(): void {
    if (this.state !== 'ready') return;
    this.state = 'pinged';
    this.send(this.protocol.makePing());
    // Timers stand still while a phone sleeps, and few connections live through that.
    const hasSlept = clientTimeNow() - this.lastMessageAt > PING_INTERVAL_MS + RESPONSE_TIMEOUT_MS;
    if (hasSlept) this.markDoubtful();
    else this.setTimer(DOUBT_AFTER_MS, () => this.markDoubtful());
  }

  /** The server has turned the token down: the next attempt may have a new one, the later ones wait. */
  retryAfterRefusal(): void {
    this.retry(this.refusals > 0 ? getRefusedTokenDelay(this.refusals - 1) : 0);
    this.refusals++;
  }

  /** Gives this connection up, and tries again after the usual wait or the one given, if longer. */
  retry(minDelayMs = 0): void {
    if (this.state === 'closed') return;
    if (this.isReady() && clientTimeNow() - this.readySince > STABLE_AFTER_MS) this.failures = 0;
    this.resetSocket('waiting');
    // The random half keeps all the phones of a region from coming back in one moment.
    const delay =
      Math.max(getReconnectDelay(this.failures++), minDelayMs * 2) * (0.5 + Math.random() / 2);
    this.setTimer(delay, () => this.connect());
    this.protocol.onLost?.(Math.round(clientTimeNow() + delay));
  }

  private open(): void {
    const {protocol} = this;
    let socket: WebSocket;
    try {
      socket = new WebSocket(protocol.url, protocol.subprotocol);
    } catch (error) {
      this.close();
      protocol.onInvalidUrl(error);
      return;
    }
    this.socket = socket;
    this.restartResponseTimeout();
    socket.onopen = () => {
      // Android goes on opening one that was closed before it was up.
      if (socket !== this.socket) socket.close();
      else protocol.onOpen();
    };
    socket.onmessage = ({data}) => {
      if (socket !== this.socket) return;
      if (this.isReady()) this.markAlive();
      protocol.onFrame(String(data));
    };
    socket.onclose = () => {
      if (socket === this.socket) this.retry();
    };
    socket.onerror = () => undefined;
  }

  private markAlive(): void {
    const wasDoubtful = this.isDoubtful();
    this.state = 'ready';
    this.lastMessageAt = clientTimeNow();
    this.setTimer(PING_INTERVAL_MS, () => this.ping());
    if (wasDoubtful) this.protocol.onConfirmed?.();
  }

  private markDoubtful(): void {
    this.state = 'doubtful';
    this.setTimer(RESPONSE_TIMEOUT_MS - DOUBT_AFTER_MS, () => this.retry());
    this.protocol.onDoubtful?.();
  }

  /** Each state waits for one thing at most, so there is one timer. */
  private setTimer(ms: number, callback: () => void): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(callback, ms);
  }

  private resetSocket(nextState: State): void {
    const {socket} = this;
    this.state = nextState;
    this.socket = undefined;
    this.preparation = undefined;
    clearTimeout(this.timer);
    socket?.close();
  }
}
