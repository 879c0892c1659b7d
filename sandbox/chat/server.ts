import type {Server} from 'node:http';
import {type WebSocket, WebSocketServer} from 'ws';
import {Refusal} from '../http';
import type {World} from '../world/world';
import {answer} from './answers';
import {deliver} from './deliveries';
import {Session} from './session';
import {errorElement, NS, userJid} from './stanzas';
import {type Element, element, parse} from './xml';

const PATH = '/websocket';

/** "before": the stanza is lost with the socket. "after": it counts, but its answer is lost. */
export type Cut = 'before' | 'after';

/** A number is how many ms late it is answered. */
type Interference = Cut | 'refuse' | number;

/** The XMPP server: lets in who has a token, and takes nobody's word for who they are. */
export class ChatServer {
  private readonly sockets = new WebSocketServer({noServer: true, maxPayload: 256_000});
  private readonly sessions = new Set<Session>();
  private downUntil = 0;
  /** Turns every token down. */
  isRefusing = false;
  /** Sees every stanza of a bound stream first, and may cut its socket, refuse or delay it. */
  interfere?: (stanza: Element, session: Session) => Interference | undefined;

  constructor(
    server: Server,
    private readonly world: World,
  ) {
    server.on('upgrade', (request, socket, head) => {
      if (request.url !== PATH) return;
      const isXmpp = request.headers['sec-websocket-protocol'] === 'xmpp';
      if (!isXmpp || Date.now() < this.downUntil) socket.destroy();
      else this.sockets.handleUpgrade(request, socket, head, client => this.accept(client));
    });
    world.chats.onEvent(event => deliver(world, event, this.devices()));
  }

  /** The streams that are bound: of one player, or of all. */
  devices(playerId?: string): Session[] {
    return [...this.sessions].filter(
      session => session.resource && (!playerId || session.playerId === playerId),
    );
  }

  /** Cuts every connection, as a lost network would, and takes none for so many ms. */
  drop(downFor = 0): void {
    this.downUntil = Date.now() + downFor;
    for (const session of this.sessions) session.cut();
  }

  /** Lets the present connections die silently. New ones work. */
  stall(playerId?: string): void {
    for (const session of this.devices(playerId)) session.isStalled = true;
  }

  /** Takes a client whose socket is open. */
  accept(socket: WebSocket): void {
    const session = new Session(socket, () => {
      this.sessions.delete(session);
      if (session.isAvailable) this.world.chats.countDevice(session.playerId, -1);
    });
    this.sessions.add(session);
    socket.on('close', () => session.cut());
    socket.on('error', () => session.cut());
    socket.on('message', data => {
      if (session.isEnded || session.isStalled) return;
      let frame: Element;
      try {
        frame = parse(String(data));
      } catch {
        session.close('not-well-formed');
        return;
      }
      this.receive(session, frame);
    });
  }

  private receive(session: Session, frame: Element): void {
    const {name} = frame;
    if (name === 'open') session.openStream();
    else if (name === 'close') session.close();
    else if (name === 'auth' && !session.playerId) this.authenticate(session, frame);
    else if (name === 'enable') session.write(element('failed', {xmlns: NS.streamManagement}));
    else if (session.resource) this.receiveStanza(session, frame);
    else if (session.playerId && frame.first('bind')) this.bind(session, frame);
    else session.close('not-authorized');
  }

  private authenticate(session: Session, frame: Element): void {
    const [actAs, name, token] = Buffer.from(frame.text, 'base64').toString().split('\0');
    const playerId = this.world.logins.playerOf(`Bearer ${token}`);
    const isOwner = playerId && name === playerId && (!actAs || actAs === userJid(playerId));
    if (!isOwner || this.isRefusing) {
      session.write(element('failure', {xmlns: NS.sasl}, element('not-authorized')));
      return;
    }
    session.playerId = playerId;
    session.write(element('success', {xmlns: NS.sasl}));
  }

  private bind(session: Session, frame: Element): void {
    const resource = frame.first('bind')?.first('resource')?.text || `device-${Date.now()}`;
    for (const other of this.devices(session.playerId)) {
      if (other.resource === resource) other.close('conflict');
    }
    session.resource = resource;
    const bound = element('bind', {xmlns: NS.bind}, element('jid', {}, session.jid));
    session.write(
      element('iq', {xmlns: NS.client, type: 'result', id: frame.attributes.id}, bound),
    );
  }

  private receiveStanza(session: Session, stanza: Element): void {
    const {from} = stanza.attributes;
    if (from && from !== session.jid && from !== userJid(session.playerId)) {
      session.close('invalid-from');
      return;
    }
    const interference = this.interfere?.(stanza, session);
    if (typeof interference === 'number') {
      setTimeout(() => this.answerStanza(session, stanza), interference);
      return;
    }
    if (interference === 'before' || interference === 'after') session.cut();
    if (interference !== 'before') this.answerStanza(session, stanza, interference === 'refuse');
  }

  private answerStanza(session: Session, stanza: Element, isRefused = false): void {
    const {to, id} = stanza.attributes;
    try {
      if (isRefused) throw new Refusal(503, 'refused');
      answer(this.world, session, stanza, this.devices());
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(error);
      const status = error instanceof Refusal ? error.status : 500;
      session.send(element(stanza.name, {type: 'error', from: to, id}, errorElement(status)));
    }
  }
}
