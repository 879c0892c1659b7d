/*
 * Accepts WebSocket connections on an existing HTTP server and leads each one through XMPP
 * sign-in. A connection first authenticates with a token, then binds a resource, and only after
 * that are its frames treated as stanzas and passed to `handleStanza`. Events from the world's
 * chats go the other way, to the devices that are signed in at that moment. The set of sessions
 * ties this together: a session joins it on connecting and leaves it through its end callback.
 */
import type {Server} from 'node:http';
import {type WebSocket, WebSocketServer} from 'ws';
import {HttpError} from '../http';
import type {World} from '../world/world';
import {deliverEvent} from './deliverEvent';
import {handleStanza} from './handleStanza';
import {ChatSession} from './session';
import {createErrorElement, getUserJid, NS} from './stanzas';
import {createElement, type Element, parseElement} from './xml';

const PATH = '/websocket';

/** Whether the connection is lost before the server handles a stanza, or before it responds. */
export type ConnectionLoss = 'before' | 'after';

/** A simulated failure. A number delays the response by that many milliseconds. */
type StanzaFault = ConnectionLoss | 'refuse' | number;

/** An XMPP server. Players sign in with their access token, and can send only as themselves. */
export class ChatServer {
  private readonly sockets = new WebSocketServer({noServer: true, maxPayload: 256_000});
  /**
   * Includes connections that haven't finished signing in; `getDevices` leaves those out.
   */
  private readonly sessions = new Set<ChatSession>();
  private downUntil = 0;
  /**
   * Makes every sign-in fail, even with a valid token. Devices that are already signed in stay
   * connected.
   */
  isRejectingTokens = false;
  /** Called before a stanza is handled. May return a failure to simulate. */
  interceptStanza?: (stanza: Element, session: ChatSession) => StanzaFault | undefined;

  constructor(
    server: Server,
    private readonly world: World,
  ) {
    server.on('upgrade', (request, socket, head) => {
      if (request.url !== PATH) return;
      // The header has to be exactly `xmpp`, so a list of several protocols is refused.
      const isXmpp = request.headers['sec-websocket-protocol'] === 'xmpp';
      if (!isXmpp || Date.now() < this.downUntil) socket.destroy();
      else this.sockets.handleUpgrade(request, socket, head, client => this.acceptClient(client));
    });
    world.chats.onEvent(event => deliverEvent(world, event, this.getDevices()));
  }

  /** Returns the signed-in devices of one player, or of all players. */
  getDevices(playerId?: string): ChatSession[] {
    return [...this.sessions].filter(
      session => session.resource && (!playerId || session.playerId === playerId),
    );
  }

  /** Closes all connections like a network failure, and accepts no new ones for `downtimeMs`. */
  dropConnections(downtimeMs = 0): void {
    // With 5000, upgrades are refused for five seconds; with 0, clients can return at once.
    this.downUntil = Date.now() + downtimeMs;
    for (const session of this.sessions) session.terminate();
  }

  /** Stops all traffic on the current connections without closing them. New connections work. */
  stallConnections(playerId?: string): void {
    for (const session of this.getDevices(playerId)) session.isStalled = true;
  }

  /** Serves a client whose socket is open. Simulations call this directly, without a network. */
  acceptClient(socket: WebSocket): void {
    // The session runs this callback at most once, so the count that `goOnline` raised is lowered
    // only once, even if the socket reports both an error and a close.
    const session = new ChatSession(socket, () => {
      this.sessions.delete(session);
      if (session.isAvailable) this.world.chats.changeDeviceCount(session.playerId, -1);
    });
    this.sessions.add(session);
    socket.on('close', () => session.terminate());
    socket.on('error', () => session.terminate());
    socket.on('message', data => {
      if (session.isEnded || session.isStalled) return;
      let frame: Element;
      try {
        frame = parseElement(String(data));
      } catch {
        session.close('not-well-formed');
        return;
      }
      this.handleFrame(session, frame);
    });
  }

  private handleFrame(session: ChatSession, frame: Element): void {
    // The order of the checks follows the sign-in. `open` may come again after authentication,
    // when `openStream` offers `bind` instead of a login. Frames that fit no stage close the
    // connection.
    const {name} = frame;
    if (name === 'open') session.openStream();
    else if (name === 'close') session.close();
    else if (name === 'auth' && !session.playerId) this.authenticate(session, frame);
    else if (name === 'enable')
      session.sendFrame(createElement('failed', {xmlns: NS.streamManagement}));
    else if (session.resource) this.receiveStanza(session, frame);
    else if (session.playerId && frame.getChild('bind')) this.bind(session, frame);
    else session.close('not-authorized');
  }

  private authenticate(session: ChatSession, frame: Element): void {
    // The credentials are three parts separated by NUL characters. An empty first part, then `p1`
    // and `abc`, mean that player p1 signs in with the token abc.
    const [authorizationId, name, token] = Buffer.from(frame.text, 'base64').toString().split('\0');
    const playerId = this.world.logins.findPlayerId(`Bearer ${token}`);
    const isOwner =
      playerId &&
      name === playerId &&
      (!authorizationId || authorizationId === getUserJid(playerId));
    if (!isOwner || this.isRejectingTokens) {
      session.sendFrame(
        createElement('failure', {xmlns: NS.sasl}, createElement('not-authorized')),
      );
      return;
    }
    session.playerId = playerId;
    session.sendFrame(createElement('success', {xmlns: NS.sasl}));
  }

  private bind(session: ChatSession, frame: Element): void {
    const resource = frame.getChild('bind')?.getChild('resource')?.text || `device-${Date.now()}`;
    // Two devices with the same resource would share one address, so the older one has to go. This
    // runs before `session.resource` is set, because `getDevices` would otherwise return the new
    // session too and it would close itself.
    for (const other of this.getDevices(session.playerId)) {
      if (other.resource === resource) other.close('conflict');
    }
    session.resource = resource;
    const bound = createElement('bind', {xmlns: NS.bind}, createElement('jid', {}, session.jid));
    session.sendFrame(
      createElement('iq', {xmlns: NS.client, type: 'result', id: frame.attributes.id}, bound),
    );
  }

  private receiveStanza(session: ChatSession, stanza: Element): void {
    const {from} = stanza.attributes;
    if (from && from !== session.jid && from !== getUserJid(session.playerId)) {
      session.close('invalid-from');
      return;
    }
    const fault = this.interceptStanza?.(stanza, session);
    if (typeof fault === 'number') {
      setTimeout(() => this.respondToStanza(session, stanza), fault);
      return;
    }
    // The connection is cut first in both cases. With 'after', the stanza is still handled, but
    // the ended session drops the response, so the device can't tell whether it arrived.
    if (fault === 'before' || fault === 'after') session.terminate();
    if (fault !== 'before') this.respondToStanza(session, stanza, fault === 'refuse');
  }

  private respondToStanza(session: ChatSession, stanza: Element, isRefused = false): void {
    const {to, id} = stanza.attributes;
    try {
      if (isRefused) throw new HttpError(503, 'refused');
      handleStanza(this.world, session, stanza, this.getDevices());
    } catch (error) {
      // Only unexpected errors are logged; the device sees them as status 500.
      if (!(error instanceof HttpError)) console.error(error);
      const status = error instanceof HttpError ? error.status : 500;
      session.sendStanza(
        createElement(stanza.name, {type: 'error', from: to, id}, createErrorElement(status)),
      );
    }
  }
}
