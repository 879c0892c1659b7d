import {stanza, xmlUnescape} from '#/chat/state/xmlTemplate';
import {encodeBase64} from '#/core/base64';
import logger from '#/core/log/logger';
import {randomId} from '#/platform/random';
import {getChild, getChildText, hasChildNode, readHandshakeFrame, type XmlElement} from './xml';

export interface UserData {
  /** The player's bare JID. */
  authZid: string;
  /** The player's id. */
  authCid: string;
  accessToken: string;
}

const BIND_ID = '_bind_auth_2';
const SESSION_ID = '_session_auth_2';

/**
 * Builds the XML that the client sends to open an XMPP stream. `resource` identifies this device.
 */
export class MessagesBuilder {
  constructor(private readonly resource: string) {}

  getOpeningMessage(domain: string): string {
    return stanza`<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' to='${domain}' version='1.0'/>`;
  }

  getPlainAuthTag({authZid, authCid, accessToken}: UserData): string {
    const token = encodeBase64(`${authZid}\0${authCid}\0${accessToken}`);
    return stanza`<auth xmlns='urn:ietf:params:xml:ns:xmpp-sasl' mechanism='PLAIN'>${token}</auth>`;
  }

  getDomainMessage(_user: UserData, domain: string): string {
    return this.getOpeningMessage(domain);
  }

  getBindAuthMessage(): string {
    return stanza`
      <iq type='set' id='${BIND_ID}' xmlns='jabber:client'>
        <bind xmlns='urn:ietf:params:xml:ns:xmpp-bind'><resource>${this.resource}</resource></bind>
      </iq>`;
  }

  getSessionAuthMessage(): string {
    return stanza`
      <iq type='set' id='${SESSION_ID}' xmlns='jabber:client'>
        <session xmlns='urn:ietf:params:xml:ns:xmpp-session'/>
      </iq>`;
  }

  getVCardMessage({authZid}: UserData): string {
    return stanza`
      <iq id='${authZid}-vcard-query' type='get' to='${authZid}' xmlns='jabber:client'>
        <vCard xmlns='vcard-temp'/>
      </iq>`;
  }

  getPresenceMessage(): string {
    return stanza`
      <presence xmlns='jabber:client'>
        <x xmlns='http://jabber.org/protocol/muc'><history maxstanzas='0'/></x>
        <priority>10</priority>
      </presence>`;
  }

  getPingMessage(domain: string): string {
    return stanza`
      <iq type='get' to='${domain}' id='${randomId()}:ping' xmlns='jabber:client'>
        <ping xmlns='urn:xmpp:ping'/>
      </iq>`;
  }
}

const getStreamFeatures = (frame: XmlElement) =>
  getChild(frame, 'stream:features') ?? getChild(frame, 'features');

const getIqId = (frame: XmlElement) => getChildText(getChild(frame, 'iq', '_attrs'), 'id');

/**
 * Each test recognizes one of the frames that the server sends during the handshake. The test has
 * the same name as the method of `MessagesBuilder` that builds the client's reply. The first match
 * applies.
 */
const STEP_MATCHERS = {
  getPlainAuthTag(frame) {
    const mechanisms = getChild(getStreamFeatures(frame), 'mechanisms')?.mechanism;
    return (
      (typeof mechanisms === 'string' || Array.isArray(mechanisms)) && mechanisms.includes('PLAIN')
    );
  },
  getDomainMessage: frame => typeof frame.success === 'object',
  getBindAuthMessage: frame =>
    ['session', 'sm', 'bind'].every(name => getStreamFeatures(frame)?.[name]),
  getSessionAuthMessage: frame => getIqId(frame) === BIND_ID,
  getVCardMessage: frame => getIqId(frame) === SESSION_ID,
  getPresenceMessage: (frame, domain) => Boolean(getIqId(frame)?.includes(`@${domain}`)),
} satisfies Record<string, (frame: XmlElement, domain: string) => boolean>;

const HANDSHAKE_STEPS = Object.keys(STEP_MATCHERS) as (keyof typeof STEP_MATCHERS)[];

/** Performs the client's part of the handshake by replying to each of the server's frames. */
export class MessageMatcher {
  /** The XMPP address (JID) that the server has assigned to this device. */
  boundJid?: string;
  /**
   * Whether the server has rejected the access token. The caller must then reconnect, because the
   * server keeps the socket open.
   */
  isTokenRefused = false;
  private _messagesLeft = HANDSHAKE_STEPS.length;
  private readonly builder: MessagesBuilder;

  constructor(
    private readonly user: UserData,
    private readonly domain: string,
    resource: string,
    private readonly onComplete: () => void,
  ) {
    this.builder = new MessagesBuilder(resource);
  }

  onConnect(): string {
    return this.builder.getOpeningMessage(this.domain);
  }

  /**
   * Returns the reply to a frame. Returns false if the frame isn't a known step of the handshake,
   * and undefined if the frame can't be parsed.
   */
  onMessage({data}: {data: string}): string | false | undefined {
    const frame = readHandshakeFrame(data);
    if (frame) return this._handleParsedMessage(frame);
    // Log only the length, because the frame might contain a private message.
    logger.error(`Invalid xmpp message received: ${data.length} characters`);
    return undefined;
  }

  _handleParsedMessage(frame: XmlElement): string | false {
    if (hasChildNode(frame, 'failure')) this.isTokenRefused = true;
    const step = HANDSHAKE_STEPS.find(name => STEP_MATCHERS[name](frame, this.domain));
    if (!step) return false;
    if (step === 'getSessionAuthMessage') {
      const jid = getChildText(getChild(frame, 'iq', 'bind'), 'jid');
      this.boundJid = jid && xmlUnescape(jid);
    }
    if (--this._messagesLeft === 0) this.onComplete();
    return this.builder[step](this.user, this.domain);
  }

  getPingMessage(): string {
    return this.builder.getPingMessage(this.domain);
  }
}
