/*
 * Builds the XMPP iq stanzas for operations on messages and members. Pin updates, deletions, edits
 * and mutes pass their content and namespace to `makeSetIq`, which wraps them in a query addressed
 * to `channelJid`. The request for pinned messages and the reaction stanza have their own
 * templates. These functions only format their arguments, so the caller must choose the right
 * address and query id.
 */
import {NamespaceType} from '../namespaces';
import {type Markup, stanza, xml, xmlAttribute, xmlBodyText} from '../xmlTemplate';

interface IqArgs {
  queryId: string;
  channelJid: string;
}

const makeSetIq = (
  {queryId, channelJid}: IqArgs,
  namespace: string,
  content: Markup | Markup[],
) => stanza`
  <iq type='set' to='${channelJid}' id='${queryId}'>
    <query xmlns='${namespace}'>${content}</query>
  </iq>`;

export type PinUpdate = 'pinned' | 'unpinned' | 'read';

/**
 * One query can carry several ids: ['a', 'b'] with the update 'read' gives two `read` elements.
 */
export const makePinUpdate = ({
  messageIds,
  update,
  ...iq
}: IqArgs & {messageIds: string[]; update: PinUpdate}) =>
  makeSetIq(
    iq,
    NamespaceType.Pin,
    messageIds.map(id => xml`<${update} id='${id}'/>`),
  );

export const makeGetPinnedMessages = ({queryId, channelJid}: IqArgs) => stanza`
  <iq type='get' to='${channelJid}' id='${queryId}' xmlns='${NamespaceType.Client}'>
    <query xmlns='${NamespaceType.Pin}'/>
  </iq>`;

export interface Deletion {
  messageId: string;
  isGroupChat?: boolean;
  /** If set, up to `limit` messages of this user are deleted, starting with `messageId`. */
  userJid?: string;
  limit?: number;
}

/**
 * With `userJid`, the message id goes into `from_id` as the starting point and `limit` is passed
 * along. Without it, the id names the message itself and `limit` is ignored. An absent
 * `isGroupChat` means a room here, but a one-to-one chat in `makeEdit`.
 */
export const makeDelete = ({
  messageId,
  isGroupChat = true,
  userJid,
  limit,
  ...iq
}: IqArgs & Deletion) =>
  makeSetIq(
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

export const makeEdit = ({messageId, body, isGroupChat, ...iq}: IqArgs & Edit) =>
  makeSetIq(
    iq,
    isGroupChat ? NamespaceType.GroupChatEdit : NamespaceType.ChatEdit,
    xml`<item id='${messageId}'><body>${xmlBodyText(body)}</body></item>`,
  );

export const makeMute = ({
  userJid,
  duration,
  ...iq
}: IqArgs & {userJid: string; duration: number}) =>
  makeSetIq(iq, NamespaceType.MuteUser, xml`<muted jid='${userJid}' ttl='${duration}'/>`);

export const makeUnmute = ({userJid, ...iq}: IqArgs & {userJid: string}) =>
  makeSetIq(iq, NamespaceType.MuteUser, xml`<unmuted jid='${userJid}'/>`);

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
}: IqArgs & Reaction & {from?: string | null}) => stanza`
  <iq id='${queryId}' type='set' to='${channelJid}'>
    <query xmlns='${NamespaceType.Reactions}'>
      <${remove ? 'remove' : 'add'} mam_id='${messageId}' id='${emoji}'${xmlAttribute('jid', from)} />
    </query>
  </iq>`;
