import {randomUUID} from 'node:crypto';
import type {WebSocket} from 'ws';
import {DOMAIN, getUserJid, NS} from './stanzas';
import {createElement, type Element} from './xml';

/** The XMPP connection of one device. The fields below are set while the device signs in. */
export class ChatSession {
  /** Empty until the device's access token was accepted. */
  playerId = '';
  /** The last part of the device's XMPP address. Empty until the device has finished signing in. */
  resource = '';
  /** Whether the device has sent its first presence. From then on, its player is online. */
  isAvailable = false;
  hasCarbons = false;
  isEnded = false;
  /** Simulates a dead network: the socket stays open, but nothing is sent or received. */
  isStalled = false;
  /** The joined rooms, and whether the device wants to know who is online in each of them. */
  readonly rooms = new Map<string, {wantsPresences: boolean}>();

  constructor(
    private readonly socket: WebSocket,
    private readonly onEnd: (session: ChatSession) => void,
  ) {}

  get jid(): string {
    return `${getUserJid(this.playerId)}/${this.resource}`;
  }

  sendFrame(frame: Element | string): void {
    if (!this.isEnded && !this.isStalled) this.socket.send(String(frame));
  }

  /** Sends a stanza. Unless it has a `to` attribute, it is addressed to this device. */
  sendStanza({name, attributes, content}: Element): void {
    this.sendFrame(
      createElement(
        name,
        {xmlns: NS.client, ...attributes, to: attributes.to ?? this.jid},
        ...content,
      ),
    );
  }

  openStream(): void {
    this.sendFrame(
      createElement('open', {xmlns: NS.framing, from: DOMAIN, id: randomUUID(), version: '1.0'}),
    );
    const features = this.playerId
      ? [
          createElement('bind', {xmlns: NS.bind}),
          createElement('session', {xmlns: NS.session}, createElement('optional')),
          createElement('sm', {xmlns: NS.streamManagement}),
        ]
      : [createElement('mechanisms', {xmlns: NS.sasl}, createElement('mechanism', {}, 'PLAIN'))];
    this.sendFrame(createElement('stream:features', {'xmlns:stream': NS.stream}, ...features));
  }

  /** Closes the connection as XMPP requires. If there was an error, `condition` is its name. */
  close(condition?: string): void {
    if (condition) {
      const reason = createElement(condition, {xmlns: 'urn:ietf:params:xml:ns:xmpp-streams'});
      this.sendFrame(createElement('stream:error', {'xmlns:stream': NS.stream}, reason));
    }
    this.sendFrame(createElement('close', {xmlns: NS.framing}));
    this.socket.close();
    this.end();
  }

  /** Closes the socket without notifying the client first, like a network failure. */
  terminate(): void {
    this.socket.terminate();
    this.end();
  }

  private end(): void {
    if (this.isEnded) return;
    this.isEnded = true;
    this.onEnd(this);
  }
}
