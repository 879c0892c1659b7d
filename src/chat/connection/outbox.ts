import {hasChildNode, parseStanza} from './xml';

/** The stanzas that wait for the stream, in the order in which they were handed over. */
export class Outbox {
  private waiting: {stanza: string; messageId?: string; request?: string}[] = [];

  /** A message that is sent again while it still waits keeps its one place. */
  hold(stanza: string): void {
    const {nodeName, asJson} = parseStanza(stanza) ?? {};
    // That somebody was typing a while ago is no news.
    if (hasChildNode(asJson, 'composing')) return;
    const id = asJson?._id;
    const messageId = nodeName === 'message' ? id : undefined;
    if (messageId && this.waiting.some(other => other.messageId === messageId)) return;
    // Whoever asks again has given the first request up: the server would turn one of them down.
    const request = nodeName === 'iq' && id ? stanza.replace(id, '') : undefined;
    if (request) this.waiting = this.waiting.filter(other => other.request !== request);
    this.waiting.push({stanza, messageId, request});
  }

  withdraw(messageId: string): void {
    this.waiting = this.waiting.filter(other => other.messageId !== messageId);
  }

  /** A server ends the stream of whoever writes under another address than the one it has bound. */
  readdress(from: string, to: string): void {
    for (const held of this.waiting) held.stanza = held.stanza.replaceAll(`'${from}'`, `'${to}'`);
  }

  takeAll(): string[] {
    return this.waiting.splice(0).map(({stanza}) => stanza);
  }

  clear(): void {
    this.waiting = [];
  }
}
