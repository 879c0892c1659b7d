import {randomUUID} from 'node:crypto';
import type {WebSocket} from 'ws';
import {DOMAIN, NS, userJid} from './stanzas';
import {type Element, element} from './xml';

/** One device's stream, from its first frame on. */
export class Session {
  /** Empty until the token is checked. */
  playerId = '';
  /** Empty until it is bound. */
  resource = '';
  /** It has sent its first presence. */
  isAvailable = false;
  hasCarbons = false;
  isEnded = false;
  /** The socket stays open and nothing passes, as when a network dies silently. */
  isStalled = false;
  /** The rooms that it is in, and whether it wants to hear who comes and goes there. */
  readonly rooms = new Map<string, {wantsPresences: boolean}>();

  constructor(
    private readonly socket: WebSocket,
    private readonly onEnd: (session: Session) => void,
  ) {}

  get jid(): string {
    return `${userJid(this.playerId)}/${this.resource}`;
  }

  write(frame: Element | string): void {
    if (!this.isEnded && !this.isStalled) this.socket.send(String(frame));
  }

  /** A stanza, addressed to this device unless it says otherwise. */
  send({name, attributes, content}: Element): void {
    this.write(
      element(name, {xmlns: NS.client, ...attributes, to: attributes.to ?? this.jid}, ...content),
    );
  }

  openStream(): void {
    this.write(
      element('open', {xmlns: NS.framing, from: DOMAIN, id: randomUUID(), version: '1.0'}),
    );
    const features = this.playerId
      ? [
          element('bind', {xmlns: NS.bind}),
          element('session', {xmlns: NS.session}, element('optional')),
          element('sm', {xmlns: NS.streamManagement}),
        ]
      : [element('mechanisms', {xmlns: NS.sasl}, element('mechanism', {}, 'PLAIN'))];
    this.write(element('stream:features', {'xmlns:stream': NS.stream}, ...features));
  }

  /** Ends the stream by the book, with the reason if the client has given one. */
  close(condition?: string): void {
    if (condition) {
      const reason = element(condition, {xmlns: 'urn:ietf:params:xml:ns:xmpp-streams'});
      this.write(element('stream:error', {'xmlns:stream': NS.stream}, reason));
    }
    this.write(element('close', {xmlns: NS.framing}));
    this.socket.close();
    this.end();
  }

  /** Without a word, as a lost network would. */
  cut(): void {
    this.socket.terminate();
    this.end();
  }

  private end(): void {
    if (this.isEnded) return;
    this.isEnded = true;
    this.onEnd(this);
  }
}
