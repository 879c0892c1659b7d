import {getChatDomain, userJid} from '#/chat/state/addressing/jids';
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {ReconnectingSocket} from '#/core/sockets/reconnectingSocket';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomId} from '#/platform/random';
import {MessageMatcher} from './handshake';
import {Outbox} from './outbox';

export interface Login {
  userId: string;
  accessToken: string;
  hostApplication: string;
}

const IS_STANZA = /^\s*<(message|presence|iq)[\s/>]/;
const IS_CLOSE = /^\s*<close[\s/>]/;
const IS_CONFLICT = /^\s*<(stream:)?error[\s>].*<conflict[\s/>]/s;
/** Some servers keep a place for a dead stream until that has timed out. */
const IS_PLACE_REFUSED = /^\s*<iq[\s>].*<conflict[\s/>]/s;

const INSTALLATION = 'chatInstallation';

/** The same after a restart, so that the server ends the stream which the last process has left. */
async function readInstallation(): Promise<string> {
  const kept = await keyValueStorage.get(INSTALLATION);
  const installation = kept ?? randomId();
  if (!kept) await keyValueStorage.set(INSTALLATION, installation);
  return installation;
}

/** One stream to the chat server, from `connect` to `disconnect`, over as many sockets as it takes. */
export abstract class WebSocketAutoReconnect {
  /** This device's full address. */
  jid: string | null = null;
  protected readonly outbox = new Outbox();
  private installation?: Promise<string>;
  private socket?: ReconnectingSocket;
  private streams = 0;

  /** The token for the next attempt; another than `refused` if one can be had. */
  protected abstract getToken(login: Login, refused?: string): Promise<string>;
  /** Runs after each handshake, before the first presence and before what has waited. */
  protected abstract onConnect(): void;
  /** Runs after each handshake, once what has waited is written. */
  protected abstract onCaughtUp(): void;
  protected abstract onDisconnect(): void;
  protected abstract onScheduleReconnect(nextRetry: number): void;
  protected abstract onMessage(frame: {data: string}): void;
  /** The stream may have died silently, or has proved to be alive after all. */
  protected abstract onLimbo(isInDoubt: boolean): void;

  /** Ends the stream that there is, and starts the player's. What waits for the first one goes out on it. */
  connect(login: Login): void {
    if (this.socket) this.disconnect();
    this.socket = this.makeSocket(login);
    this.socket.connect();
  }

  /** Nothing that waited to be sent outlives this. */
  disconnect(): void {
    const {socket} = this;
    this.socket = undefined;
    this.jid = null;
    this.streams = 0;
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
    return this.streams > 1;
  }

  /** What is written to a socket in doubt may be lost, so that waits too. */
  protected _send(stanza: string): void {
    const {socket} = this;
    if (!socket?.isReady() || socket.isInDoubt()) {
      this.outbox.hold(stanza);
      return;
    }
    socket.send(stanza);
    // Each text that a dead line swallows has to be sent again by hand: the next ones shall wait.
    if (stanza.includes('<body>')) socket.ping();
  }

  private sendWhatWaited(): void {
    for (const stanza of this.outbox.takeAll()) this._send(stanza);
  }

  private makeSocket(login: Login): ReconnectingSocket {
    const authZid = userJid(login.userId);
    let resource = '';
    let accessToken = login.accessToken;
    /** Turned down on the last socket, and not renewed yet. */
    let refusedToken: string | undefined;
    let matcher: MessageMatcher;
    /** A server delivers from the binding on, which is two steps before the handshake's end. */
    let early: string[] = [];

    const shakeHands = (data: string) => {
      const answer = matcher.onMessage({data});
      if (answer) socket.send(answer);
      if (socket.isReady()) {
        this.sendWhatWaited();
        this.onCaughtUp();
        for (const frame of early) this.onMessage({data: frame});
      } else if (answer) socket.restartResponseTimeout();
      else if (matcher.isRefused) {
        refusedToken = accessToken;
        socket.retryAfterRefusal();
      } else if (IS_STANZA.test(data)) early.push(data);
    };

    const complete = () => {
      this.streams++;
      const jid = matcher.boundJid ?? `${authZid}/${resource}`;
      if (this.jid) this.outbox.readdress(this.jid, jid);
      this.jid = jid;
      socket.setReady();
      this.onConnect();
    };

    const changePlace = () => {
      this.installation = Promise.resolve(randomId());
    };

    const socket: ReconnectingSocket = new ReconnectingSocket({
      url: getSetting('__XMPP_WS_HOST__'),
      subprotocol: 'xmpp',
      prepare: async () => {
        this.installation ??= readInstallation().catch(randomId);
        resource = `${login.hostApplication}-${await this.installation}`;
        const refused = refusedToken;
        refusedToken = undefined;
        accessToken = await this.getToken(login, refused);
      },
      onOpen: () => {
        const user = {authZid, authCid: login.userId, accessToken};
        matcher = new MessageMatcher(user, getChatDomain(), resource, complete);
        early = [];
        socket.send(matcher.onConnect());
      },
      onFrame: data => {
        if (IS_CONFLICT.test(data)) {
          // A second window, or a phone with this one's backup: each would throw the other out for ever.
          changePlace();
        } else if (IS_CLOSE.test(data)) socket.retry();
        else if (socket.isReady()) this.onMessage({data});
        else if (IS_PLACE_REFUSED.test(data)) {
          changePlace();
          socket.retry();
        } else shakeHands(data);
      },
      makePing: () => matcher.getPingMessage(),
      onInvalidUrl: error => logger.error(error),
      onLost: nextRetry => {
        this.onDisconnect();
        this.onScheduleReconnect(nextRetry);
      },
      onDoubtful: () => this.onLimbo(true),
      onConfirmed: () => {
        this.sendWhatWaited();
        this.onLimbo(false);
      },
    });
    return socket;
  }
}
