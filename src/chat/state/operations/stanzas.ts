import {NamespaceType} from '../namespaces';
import {bodyText, type Markup, stanza, xml, xmlAttribute} from '../xmlTemplate';

interface Iq {
  queryId: string;
  channelJid: string;
}

const setIq = ({queryId, channelJid}: Iq, namespace: string, content: Markup | Markup[]) => stanza`
  <iq type='set' to='${channelJid}' id='${queryId}'>
    <query xmlns='${namespace}'>${content}</query>
  </iq>`;

export type PinUpdate = 'pinned' | 'unpinned' | 'read';

export const makePinUpdate = ({
  messageIds,
  update,
  ...iq
}: Iq & {messageIds: string[]; update: PinUpdate}) =>
  setIq(
    iq,
    NamespaceType.Pin,
    messageIds.map(id => xml`<${update} id='${id}'/>`),
  );

export const makeGetPinnedMessages = ({queryId, channelJid}: Iq) => stanza`
  <iq type='get' to='${channelJid}' id='${queryId}' xmlns='${NamespaceType.Client}'>
    <query xmlns='${NamespaceType.Pin}'/>
  </iq>`;

export interface Deletion {
  messageId: string;
  isGroupChat?: boolean;
  /** Deletes this user's messages from that one on, at most `limit` of them. */
  userJid?: string;
  limit?: number;
}

export const makeDelete = ({messageId, isGroupChat = true, userJid, limit, ...iq}: Iq & Deletion) =>
  setIq(
    iq,
    isGroupChat ? NamespaceType.GroupChatDelete : NamespaceType.ChatDelete,
    userJid
      ? xml`<item from_id='${messageId}' jid='${userJid}'${xmlAttribute('limit', limit)}/>`
      : xml`<item id='${messageId}'/>`,
  );

export interface Edit {
  messageId: string;
  body: string;
  isGroupChat?: boolean;
}

export const makeEdit = ({messageId, body, isGroupChat, ...iq}: Iq & Edit) =>
  setIq(
    iq,
    isGroupChat ? NamespaceType.GroupChatEdit : NamespaceType.ChatEdit,
    xml`<item id='${messageId}'><body>${bodyText(body)}</body></item>`,
  );

export const makeMute = ({userJid, duration, ...iq}: Iq & {userJid: string; duration: number}) =>
  setIq(iq, NamespaceType.MuteUser, xml`<muted jid='${userJid}' ttl='${duration}'/>`);

export const makeUnmute = ({userJid, ...iq}: Iq & {userJid: string}) =>
  setIq(iq, NamespaceType.MuteUser, xml`<unmuted jid='${userJid}'/>`);

export interface Reaction {
  messageId: string;
  emoji: string;
  remove?: boolean;
}

export const makeReactionStanza = ({
  queryId,
  channelJid,
  messageId,
  emoji,
  remove,
  from,
}: Iq & Reaction & {from?: string | null}) => stanza`
  <iq id='${queryId}' type='set' to='${channelJid}'>
    <query xmlns='${NamespaceType.Reactions}'>
      <${remove ? 'remove' : 'add'} mam_id='${messageId}' id='${emoji}'${xmlAttribute('jid', from)} />
    </query>
  </iq>`;
