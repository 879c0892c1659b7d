// Anybody can send forged stanzas, so the sender must be checked. The server adds the sender to
// every stanza, except to those that it sends for the user's own account.
import {getChatDomain, getRoomDomain, makeUserJid} from './jids';

type SenderJid = string | undefined;

function removeResource(jid: string): string {
  const slash = jid.indexOf('/');
  return slash < 0 ? jid : jid.slice(0, slash);
}

/** Whether the server sent the stanza for the user's account, as it does with carbon copies. */
export const isOwnBareJid = (senderJid: SenderJid, userId: string | undefined): boolean =>
  senderJid === undefined || (!!userId && senderJid === makeUserJid(userId));

/** Whether the user's account or one of the user's devices sent the stanza. */
export const isOwnAccount = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnBareJid(senderJid === undefined ? senderJid : removeResource(senderJid), userId);

export const isChatServer = (senderJid: SenderJid): boolean => senderJid === getChatDomain();

/** Whether the sender may update the user's counters, blocks, archive and conversation list. */
export const isOwnAccountOrServer = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnAccount(senderJid, userId) || isChatServer(senderJid);

/** Whether a room or a member of a room sent the stanza. */
export const isOnRoomDomain = (senderJid: SenderJid): boolean =>
  senderJid !== undefined && removeResource(senderJid).endsWith(`@${getRoomDomain()}`);

/** Whether the room itself sent the stanza, and not one of its members. */
export const isFromRoom = (senderJid: SenderJid): boolean =>
  isOnRoomDomain(senderJid) && !senderJid?.includes('/');
