import {randomUUID} from 'node:crypto';
import type {WebSocket} from 'ws';
import {DOMAIN, getUserJid, NS} from './stanzas';
import {createElement, type Element} from './xml';

/** One device's stream, from its first frame on. */
export class ChatSession {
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
    private readonly onEnd: (session: ChatSession) => void,
  ) {}

  get jid(): string {
    return `${getUserJid(this.playerId)}/${this.resource}`;
  }

  sendFrame(frame: Element | string): void {
    if (!this.isEnded && !this.isStalled) this.socket.send(String(frame));
  }

  /** A stanza, addressed to this device unless it says otherwise. */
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

  /** Ends the stream by the book, with the reason if the client has given one. */
  close(condition?: string): void {
    if (condition) {
      const reason = createElement(condition, {xmlns: 'urn:ietf:params:xml:ns:xmpp-streams'});
      this.sendFrame(createElement('stream:error', {'xmlns:stream': NS.stream}, reason));
    }
    this.sendFrame(createElement('close', {xmlns: NS.framing}));
    this.socket.close();
    this.end();
  }

  /** Without a word, as a lost network would. */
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
