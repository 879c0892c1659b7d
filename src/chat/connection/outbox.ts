import {hasChildNode, parseStanza} from './xml';

/** A queue for stanzas (XMPP's messages, presences and requests) that can't be sent yet. */
export class Outbox {
  private queue: {stanza: string; messageId?: string; duplicateKey?: string}[] = [];

  /** Ignores a message that is already in the queue, because a retry must not send it twice. */
  enqueue(stanza: string): void {
    const {nodeName, asJson} = parseStanza(stanza) ?? {};
    // Discard typing notifications, because they would be outdated when they are finally sent.
    if (hasChildNode(asJson, 'composing')) return;
    const id = asJson?._id;
    const messageId = nodeName === 'message' ? id : undefined;
    if (messageId && this.queue.some(item => item.messageId === messageId)) return;
    // If a request is repeated, remove the earlier one from the queue. Its caller no longer waits
    // for the response, and the server would reject the duplicate.
    const duplicateKey = nodeName === 'iq' && id ? stanza.replace(id, '') : undefined;
    if (duplicateKey) this.queue = this.queue.filter(item => item.duplicateKey !== duplicateKey);
    this.queue.push({stanza, messageId, duplicateKey});
  }

  removeMessage(messageId: string): void {
    this.queue = this.queue.filter(item => item.messageId !== messageId);
  }

  /**
   * Replaces the sender in queued stanzas after a reconnect has given this device a new JID (XMPP
   * address). The server closes the connection if it receives a stanza with the old one.
   */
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
