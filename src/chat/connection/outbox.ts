import {hasChildNode, parseStanza} from './xml';

/** The stanzas that wait for the stream, in the order in which they were handed over. */
export class Outbox {
  private queue: {stanza: string; messageId?: string; duplicateKey?: string}[] = [];

  /** A message that is sent again while it still waits keeps its one place. */
  enqueue(stanza: string): void {
    const {nodeName, asJson} = parseStanza(stanza) ?? {};
    // That somebody was typing a while ago is no news.
    if (hasChildNode(asJson, 'composing')) return;
    const id = asJson?._id;
    const messageId = nodeName === 'message' ? id : undefined;
    if (messageId && this.queue.some(item => item.messageId === messageId)) return;
    // Whoever asks again has given the first request up: the server would turn one of them down.
    const duplicateKey = nodeName === 'iq' && id ? stanza.replace(id, '') : undefined;
    if (duplicateKey) this.queue = this.queue.filter(item => item.duplicateKey !== duplicateKey);
    this.queue.push({stanza, messageId, duplicateKey});
  }

  removeMessage(messageId: string): void {
    this.queue = this.queue.filter(item => item.messageId !== messageId);
  }

  /** A server ends the stream of whoever writes under another address than the one it has bound. */
  replaceSenderJid(oldJid: string, newJid: string): void {
    for (const item of this.queue)
      item.stanza = item.stanza.replaceAll(`'${oldJid}'`, `'${newJid}'`);
  }

  takeAll(): string[] {
    return this.queue.splice(0).map(({stanza}) => stanza);
  }

  clear(): void {
    this.queue = [];
  }
}
