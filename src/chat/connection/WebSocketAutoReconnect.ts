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
/** Some servers keep a place for a dead stream until that has timed out. */
const RESOURCE_CONFLICT_PATTERN = /^\s*<iq[\s>].*<conflict[\s/>]/s;

const INSTALLATION_ID_KEY = 'chatInstallation';

/** The same after a restart, so that the server ends the stream which the last process has left. */
async function getInstallationId(): Promise<string> {
  const storedId = await keyValueStorage.get(INSTALLATION_ID_KEY);
  const installationId = storedId ?? randomId();
  if (!storedId) await keyValueStorage.set(INSTALLATION_ID_KEY, installationId);
  return installationId;
}

/** One stream to the chat server, from `connect` to `disconnect`, over as many sockets as it takes. */
export abstract class WebSocketAutoReconnect {
  /** This device's full address. */
  jid: string | null = null;
  protected readonly outbox = new Outbox();
  private installationId?: Promise<string>;
  private socket?: ReconnectingSocket;
  private streamCount = 0;

  /** The token for the next attempt; another than `refusedToken` if one can be had. */
  protected abstract getToken(credentials: ChatCredentials, refusedToken?: string): Promise<string>;
  /** Runs after each handshake, before the first presence and before what has waited. */
  protected abstract onConnect(): void;
  /** Runs after each handshake, once what has waited is written. */
  protected abstract onOutboxSent(): void;
  protected abstract onDisconnect(): void;
  protected abstract onScheduleReconnect(nextRetry: number): void;
  protected abstract onMessage(frame: {data: string}): void;
  /** The stream may have died silently, or has proved to be alive after all. */
  protected abstract onLimbo(isDoubtful: boolean): void;

  /** Ends the stream that there is, and starts the player's. What waits for the first one goes out on it. */
  connect(credentials: ChatCredentials): void {
    if (this.socket) this.disconnect();
    this.socket = this.makeSocket(credentials);
    this.socket.connect();
  }

  /** Nothing that waited to be sent outlives this. */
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

  /** A stream that is down is tried at once, one that seems up has to prove it. */
  ensureRetryState(): void {
    this.socket?.checkConnection();
  }

  isReconnect(): boolean {
    return this.streamCount > 1;
  }

  /** What is written to a socket in doubt may be lost, so that waits too. */
  protected _send(stanza: string): void {
    const {socket} = this;
    if (!socket?.isReady() || socket.isDoubtful()) {
      this.outbox.enqueue(stanza);
      return;
    }
    socket.send(stanza);
    // Each text that a dead line swallows has to be sent again by hand: the next ones shall wait.
    if (stanza.includes('<body>')) socket.ping();
  }

  private flushOutbox(): void {
    for (const stanza of this.outbox.takeAll()) this._send(stanza);
  }

  private makeSocket(credentials: ChatCredentials): ReconnectingSocket {
    const authZid = makeUserJid(credentials.userId);
    let resource = '';
    let accessToken = credentials.accessToken;
    /** Turned down on the last socket, and not renewed yet. */
    let refusedToken: string | undefined;
    let handshake: MessageMatcher;
    /** A server delivers from the binding on, which is two steps before the handshake's end. */
    let earlyStanzas: string[] = [];

    const handleHandshakeFrame = (data: string) => {
      const nextFrame = handshake.onMessage({data});
      if (nextFrame) socket.send(nextFrame);
      if (socket.isReady()) {
        this.flushOutbox();
        this.onOutboxSent();
        for (const frame of earlyStanzas) this.onMessage({data: frame});
      } else if (nextFrame) socket.restartResponseTimeout();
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
          // A second window, or a phone with this one's backup: each would throw the other out for ever.
          changeInstallationId();
        } else if (CLOSE_PATTERN.test(data)) socket.retry();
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
