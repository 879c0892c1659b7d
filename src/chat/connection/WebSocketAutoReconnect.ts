import {getChatDomain, makeUserJid} from '#/chat/state/addressing/jids';
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {ReconnectingSocket} from '#/core/sockets/reconnectingSocket';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomId} from '#/platform/random';
import {MessageMatcher} from './handshake';
import {Outbox} from './outbox';

export interface ChatCredentials {
  userId: string;
  accessToken: string;
  hostApplication: string;
}

const STANZA_PATTERN = /^\s*<(message|presence|iq)[\s/>]/;
const CLOSE_PATTERN = /^\s*<close[\s/>]/;
const STREAM_CONFLICT_PATTERN = /^\s*<(stream:)?error[\s>].*<conflict[\s/>]/s;
/**
 * Matches the error with which some servers reject this device until its old, lost connection has
 * timed out.
 */
const RESOURCE_CONFLICT_PATTERN = /^\s*<iq[\s>].*<conflict[\s/>]/s;

const INSTALLATION_ID_KEY = 'chatInstallation';

/**
 * Returns the id that identifies this installation to the server. The id survives restarts, so that
 * the server can close a connection that the previous process has left open.
 */
async function getInstallationId(): Promise<string> {
  const storedId = await keyValueStorage.get(INSTALLATION_ID_KEY);
  const installationId = storedId ?? randomId();
  if (!storedId) await keyValueStorage.set(INSTALLATION_ID_KEY, installationId);
  return installationId;
}

/** A connection to the chat server that reconnects automatically until `disconnect` is called. */
export abstract class WebSocketAutoReconnect {
  /** This device's full JID, which is an XMPP address such as `user@domain/device`. */
  jid: string | null = null;
  protected readonly outbox = new Outbox();
  private installationId?: Promise<string>;
  private socket?: ReconnectingSocket;
  private streamCount = 0;

  /**
   * Returns the access token for the next connection. `refusedToken` is a token that the server has
   * rejected, so return a different token if possible.
   */
  protected abstract getToken(credentials: ChatCredentials, refusedToken?: string): Promise<string>;
  /** Called after each handshake, before the initial presence and the queued stanzas are sent. */
  protected abstract onConnect(): void;
  /** Called after each handshake, once the queued stanzas were sent. */
  protected abstract onOutboxSent(): void;
  protected abstract onDisconnect(): void;
  protected abstract onScheduleReconnect(nextRetry: number): void;
  protected abstract onMessage(frame: {data: string}): void;
  /** Called with true when the server stops responding, and with false when it responds again. */
  protected abstract onLimbo(isDoubtful: boolean): void;

  /**
   * Connects to the server. An existing connection is closed first, and its queued stanzas are
   * discarded.
   */
  connect(credentials: ChatCredentials): void {
    if (this.socket) this.disconnect();
    this.socket = this.makeSocket(credentials);
    this.socket.connect();
  }

  /** Closes the connection and discards all queued stanzas. */
  disconnect(): void {
    const {socket} = this;
    this.socket = undefined;
    this.jid = null;
    this.streamCount = 0;
    this.outbox.clear();
    socket?.close();
    if (socket) this.onDisconnect();
  }

  forceRetry(): void {
    this.socket?.checkConnection();
  }

  /** Reconnects at once if disconnected. Otherwise pings the server to check the connection. */
  ensureRetryState(): void {
    this.socket?.checkConnection();
  }

  isReconnect(): boolean {
    return this.streamCount > 1;
  }

  /**
   * Sends a stanza. If the server isn't connected or doesn't respond, queues the stanza instead.
   */
  protected _send(stanza: string): void {
    const {socket} = this;
    if (!socket?.isReady() || socket.isDoubtful()) {
      this.outbox.enqueue(stanza);
      // The next attempt to reconnect can be a minute away, which is too long for a message.
      if (stanza.includes('<body>')) socket?.checkConnection();
      return;
    }
    socket.send(stanza);
    // Ping after each message to detect a dead connection early. Later messages are then queued
    // instead of lost.
    if (stanza.includes('<body>')) socket.ping();
  }

  private flushOutbox(): void {
    for (const stanza of this.outbox.takeAll()) this._send(stanza);
  }

  private makeSocket(credentials: ChatCredentials): ReconnectingSocket {
    const authZid = makeUserJid(credentials.userId);
    let resource = '';
    let accessToken = credentials.accessToken;
    /** The access token that the server has rejected. Undefined after a new token was requested. */
    let refusedToken: string | undefined;
    let handshake: MessageMatcher;
    /** Stanzas that arrive during the handshake. They are handled after the handshake. */
    let earlyStanzas: string[] = [];

    const handleHandshakeFrame = (data: string) => {
      const reply = handshake.onMessage({data});
      if (reply) socket.send(reply);
      // The last frame of the handshake has made the socket ready.
      if (socket.isReady()) {
        this.flushOutbox();
        this.onOutboxSent();
        for (const frame of earlyStanzas) this.onMessage({data: frame});
      } else if (reply) socket.restartResponseTimeout();
      else if (handshake.isTokenRefused) {
        refusedToken = accessToken;
        socket.retryAfterRefusal();
      } else if (STANZA_PATTERN.test(data)) earlyStanzas.push(data);
    };

    const handleHandshakeComplete = () => {
      this.streamCount++;
      const jid = handshake.boundJid ?? `${authZid}/${resource}`;
      if (this.jid) this.outbox.replaceSenderJid(this.jid, jid);
      this.jid = jid;
      socket.setReady();
      this.onConnect();
    };

    const changeInstallationId = () => {
      this.installationId = Promise.resolve(randomId());
    };

    const socket: ReconnectingSocket = new ReconnectingSocket({
      url: getSetting('__XMPP_WS_HOST__'),
      subprotocol: 'xmpp',
      prepare: async () => {
        this.installationId ??= getInstallationId().catch(randomId);
        resource = `${credentials.hostApplication}-${await this.installationId}`;
        const tokenToReplace = refusedToken;
        refusedToken = undefined;
        accessToken = await this.getToken(credentials, tokenToReplace);
      },
      onOpen: () => {
        const user = {authZid, authCid: credentials.userId, accessToken};
        handshake = new MessageMatcher(user, getChatDomain(), resource, handleHandshakeComplete);
        earlyStanzas = [];
        socket.send(handshake.onConnect());
      },
      onFrame: data => {
        if (STREAM_CONFLICT_PATTERN.test(data)) {
          // Another window, or a phone restored from the same backup, uses the same installation
          // id. Change the id, because the server would otherwise close one of the two connections
          // again and again.
          changeInstallationId();
        } else if (CLOSE_PATTERN.test(data)) socket.retryAfterClose();
        else if (socket.isReady()) this.onMessage({data});
        else if (RESOURCE_CONFLICT_PATTERN.test(data)) {
          changeInstallationId();
          socket.retry();
        } else handleHandshakeFrame(data);
      },
      makePing: () => handshake.getPingMessage(),
      onInvalidUrl: error => logger.error(error),
      onLost: nextRetry => {
        this.onDisconnect();
        this.onScheduleReconnect(nextRetry);
      },
      onDoubtful: () => this.onLimbo(true),
      onConfirmed: () => {
        this.flushOutbox();
        this.onLimbo(false);
      },
    });
    return socket;
  }
}
