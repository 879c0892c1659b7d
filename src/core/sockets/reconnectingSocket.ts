import logger from '#/core/log/logger';
import {getRefusedTokenDelay, makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';

/** Defines how a `ReconnectingSocket` signs in, pings its server and reports its state. */
export interface SocketProtocol {
  url: string;
  subprotocol?: string;
  /** Runs before each connection attempt, for example to get an access token. */
  prepare?(): Promise<unknown>;
  /** Called when the socket is open. Must start the handshake, and call `setReady` at its end. */
  onOpen(): void;
  onFrame(data: string): void;
  /** Returns a message to which the server always responds. */
  makePing(): string;
  /** Called if the URL is invalid. The socket doesn't retry in that case. */
  onInvalidUrl(error: unknown): void;
  /** Called after a lost connection or a failed attempt. `nextRetry` is in epoch milliseconds. */
  onLost?(nextRetry: number): void;
  /** Called when the connection might be dead. Either `onConfirmed` or `onLost` follows. */
  onDoubtful?(): void;
  onConfirmed?(): void;
}

type State = 'closed' | 'connecting' | 'ready' | 'pinged' | 'doubtful' | 'waiting';

const PING_INTERVAL_MS = 25_000;
const DOUBT_AFTER_MS = 3000;
const RESPONSE_TIMEOUT_MS = 10_000;
/**
 * A connection that lasted this long counts as stable. After a stable connection is lost, the
 * reconnect delay starts again at its minimum, because the server probably has no problem.
 */
const STABLE_AFTER_MS = 60_000;
/** After a restart of the server, all devices reconnect within about this time. */
const RESTART_SPREAD_MS = 4000;
// At most 8 seconds, because players only have about 30 seconds to accept a match.
const getReconnectDelay = makeDecayer({size: 500, decay: 2, maxSize: 8000});
/**
 * After this many failures in a row, the outage is probably a long one, so the delays grow further.
 * Meanwhile, the app polls for matches.
 */
const FAILURES_BEFORE_LONG_DELAYS = 12;
const getLongReconnectDelay = makeDecayer({size: 16_000, decay: 2, maxSize: 60_000});

/** A WebSocket that detects a dead connection with pings, and reconnects with growing delays. */
export class ReconnectingSocket {
  private state: State = 'closed';
  private socket?: WebSocket;
  private preparation?: Promise<unknown>;
  private timer?: ReturnType<typeof setTimeout>;
  private failures = 0;
  /** Failures since the last sign that the outage is over, such as the return of the network. */
  private failuresInOutage = 0;
  private refusals = 0;
  /** Whether the current connection attempt started before the end of its delay. */
  private isEarlyAttempt = false;
  private readySince = 0;
  private lastMessageAt = 0;

  constructor(private readonly protocol: SocketProtocol) {}

  isReady(): boolean {
    return this.state === 'ready' || this.state === 'pinged' || this.state === 'doubtful';
  }

  isDoubtful(): boolean {
    return this.state === 'doubtful';
  }

  /** Whether an earlier connection was lost or an earlier attempt failed. */
  hasFailedBefore(): boolean {
    return this.failures > 0;
  }

  /** Connects now, and closes the current socket if there is one. */
  connect({isEarly = false} = {}): void {
    this.resetSocket('connecting');
    this.isEarlyAttempt = isEarly;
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

  /** Call this after each step of the handshake, so that the next step gets the full timeout. */
  restartResponseTimeout(): void {
    this.setTimer(RESPONSE_TIMEOUT_MS, () => this.retry());
  }

  setReady(): void {
    this.refusals = 0;
    this.failuresInOutage = 0;
    this.readySince = clientTimeNow();
    this.markAlive();
  }

  /**
   * Call this when the network is back or the app returns to the foreground. Checks an open
   * connection with a ping, or reconnects immediately.
   */
  checkConnection(): void {
    this.failuresInOutage = 0;
    if (this.state === 'waiting') this.connect({isEarly: true});
    else this.ping();
  }

  /** Checks whether the server responds. More calls don't extend the deadline of a pending ping. */
  ping(): void {
    if (this.state !== 'ready') return;
    this.state = 'pinged';
    this.send(this.protocol.makePing());
    // Timers pause while the device sleeps. After such a pause, the connection is probably dead.
    const hasSlept = clientTimeNow() - this.lastMessageAt > PING_INTERVAL_MS + RESPONSE_TIMEOUT_MS;
    if (hasSlept) this.markDoubtful();
    else this.setTimer(DOUBT_AFTER_MS, () => this.markDoubtful());
  }

  /**
   * Reconnects after the server has rejected the access token. The first rejection causes no extra
   * delay, because the next attempt might already use a new token. Early attempts don't increase the
   * delay. Otherwise, each message that the player sends would make the app wait longer.
   */
  retryAfterRefusal(): void {
    this.failuresInOutage = 0;
    this.retry(this.refusals > 0 ? getRefusedTokenDelay(this.refusals - 1) : 0);
    if (!this.isEarlyAttempt) this.refusals++;
  }

  /**
   * Reconnects after the server has closed the connection. If the connection was stable, the server
   * has probably restarted and closed the connections of all devices, so spread their reconnects.
   */
  retryAfterClose(): void {
    // A pending ping can mean that the app or its network has just returned. Probably only this device
    // has lost its connection then, so reconnect quickly.
    if (this.state !== 'ready' || !this.isStable()) {
      this.retry();
      return;
    }
    // If the server isn't back by then, skip the next two delays of the usual sequence. They are so
    // short that all devices would try again at almost the same moment.
    this.failures = 2;
    this.scheduleReconnect(Math.random() * RESTART_SPREAD_MS);
  }

  /** Closes the connection and reconnects after the usual delay, but not before `minDelayMs`. */
  retry(minDelayMs = 0): void {
    if (this.state === 'closed') return;
    if (this.isStable()) this.failures = 0;
    // The random factor between 0.5 and 1 keeps all devices from reconnecting at the same moment
    // after an outage. `minDelayMs` is doubled, so that the result isn't below it.
    this.scheduleReconnect(
      Math.max(this.getUsualDelay(), minDelayMs * 2) * (0.5 + Math.random() / 2),
    );
  }

  private isStable(): boolean {
    return this.isReady() && clientTimeNow() - this.readySince > STABLE_AFTER_MS;
  }

  private getUsualDelay(): number {
    const extraFailures = this.failuresInOutage - FAILURES_BEFORE_LONG_DELAYS;
    return extraFailures < 0
      ? getReconnectDelay(this.failures)
      : getLongReconnectDelay(extraFailures);
  }

  private scheduleReconnect(delay: number): void {
    this.resetSocket('waiting');
    this.failures++;
    this.failuresInOutage++;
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
      // On Android, a WebSocket that is closed while connecting can still open. Close it again.
      if (socket !== this.socket) socket.close();
      else protocol.onOpen();
    };
    socket.onmessage = ({data}) => {
      if (socket !== this.socket) return;
      if (this.isReady()) this.markAlive();
      protocol.onFrame(String(data));
    };
    socket.onclose = () => {
      if (socket === this.socket) this.retryAfterClose();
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

  /** Each state needs at most one timer, so a new timer replaces the previous one. */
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
