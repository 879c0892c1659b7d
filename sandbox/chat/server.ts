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

/** "before": the stanza is lost with the socket. "after": it counts, but its answer is lost. */
export type ConnectionLoss = 'before' | 'after';

/** A number is how many ms late it is answered. */
type StanzaFault = ConnectionLoss | 'refuse' | number;

/** The XMPP server: lets in who has a token, and takes nobody's word for who they are. */
export class ChatServer {
  private readonly sockets = new WebSocketServer({noServer: true, maxPayload: 256_000});
  private readonly sessions = new Set<ChatSession>();
  private downUntil = 0;
  /** Turns every token down. */
  isRejectingTokens = false;
  /** Sees every stanza of a bound stream first, and may cut its socket, refuse or delay it. */
  interceptStanza?: (stanza: Element, session: ChatSession) => StanzaFault | undefined;

  constructor(
    server: Server,
    private readonly world: World,
  ) {
    server.on('upgrade', (request, socket, head) => {
      if (request.url !== PATH) return;
      const isXmpp = request.headers['sec-websocket-protocol'] === 'xmpp';
      if (!isXmpp || Date.now() < this.downUntil) socket.destroy();
      else this.sockets.handleUpgrade(request, socket, head, client => this.acceptClient(client));
    });
    world.chats.onEvent(event => deliverEvent(world, event, this.getDevices()));
  }

  /** The streams that are bound: of one player, or of all. */
  getDevices(playerId?: string): ChatSession[] {
    return [...this.sessions].filter(
      session => session.resource && (!playerId || session.playerId === playerId),
    );
  }

  /** Cuts every connection, as a lost network would, and takes none for so many ms. */
  dropConnections(downtimeMs = 0): void {
    this.downUntil = Date.now() + downtimeMs;
    for (const session of this.sessions) session.terminate();
  }

  /** Lets the present connections die silently. New ones work. */
  stallConnections(playerId?: string): void {
    for (const session of this.getDevices(playerId)) session.isStalled = true;
  }

  /** Takes a client whose socket is open. */
  acceptClient(socket: WebSocket): void {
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
    if (fault === 'before' || fault === 'after') session.terminate();
    if (fault !== 'before') this.respondToStanza(session, stanza, fault === 'refuse');
  }

  private respondToStanza(session: ChatSession, stanza: Element, isRefused = false): void {
    const {to, id} = stanza.attributes;
    try {
      if (isRefused) throw new HttpError(503, 'refused');
      handleStanza(this.world, session, stanza, this.getDevices());
    } catch (error) {
      if (!(error instanceof HttpError)) console.error(error);
      const status = error instanceof HttpError ? error.status : 500;
      session.sendStanza(
        createElement(stanza.name, {type: 'error', from: to, id}, createErrorElement(status)),
      );
    }
  }
}
