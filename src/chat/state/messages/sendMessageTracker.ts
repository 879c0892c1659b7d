import {getJidNodeChannelType} from '../addressing/channelIds';
import {isRoomType} from '../addressing/channelTypes';
import {MessageTypes, NamespaceType} from '../namespaces';
import {makeRequester} from '../requests/makeRequester';
import type {ChatServices} from '../services';
import {stanza, xml, xmlAttribute, xmlBodyText} from '../xmlTemplate';
import type {Message, Reference, SendRequest} from './types';

type MessageContent = Pick<
  SendRequest,
  'id' | 'to' | 'type' | 'body' | 'references' | 'context' | 'uploadId'
>;
type WithConnection = Pick<ChatServices, 'chatConnection'>;

const renderReference = ({uri, begin, end}: Reference) =>
  xml`<reference xmlns='${NamespaceType.Reference}' type='mention' uri='${uri}' begin='${begin}' end='${end}' />`;

/** Creates a message stanza. `context` is the room from which a one-to-one message is sent. */
export function makeMessageStanza(
  {id, to, type, body, references, context, uploadId}: MessageContent,
  {chatConnection}: WithConnection,
): string {
  if (!id) throw new Error(`makeMessageStanza 'id' is required but was ${id}`);
  const isSentFromRoom =
    type === MessageTypes.CHAT && !!context && isRoomType(getJidNodeChannelType(context));
  return stanza`
    <message${xmlAttribute('from', chatConnection.jid)} id='${id}' to='${to}' type='${type}' xmlns='${NamespaceType.Client}'>
      <body>${xmlBodyText(body)}</body>
      ${!!uploadId && xml`<x xmlns='${NamespaceType.Upload}'><img id='${uploadId}'/></x>`}
      ${isSentFromRoom && xml`<x xmlns="${NamespaceType.RoomCheck}" roomid="${context}" />`}
      ${references?.map(renderReference)}
    </message>`;
}

export function sendMessageStanza(content: MessageContent, services: WithConnection): void {
  services.chatConnection.enqueue('send', [makeMessageStanza(content, services)]);
}

/**
 * Sends one-to-one messages and tracks them until the server confirms them. There is no time limit,
 * because even a late confirmation proves that a message was delivered.
 */
export const sendMessageTracker = makeRequester<SendRequest, 'id', {message: Message}>({
  actionId: 'SEND_MESSAGE',
  recordKey: 'id',
  stateKey: 'sendMessageRequests',
  timeLimit: false,
  method: sendMessageStanza,
});
