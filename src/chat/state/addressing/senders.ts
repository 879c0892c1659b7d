// Who may say what. The server stamps every stanza with its sender, and leaves the stamp out only
// on what it says for the user's own account.
import {getChatDomain, getRoomDomain, makeUserJid} from './jids';

type SenderJid = string | undefined;

function removeResource(jid: string): string {
  const slash = jid.indexOf('/');
  return slash < 0 ? jid : jid.slice(0, slash);
}

/** The account itself, as the server speaks for it: the only sender of carbon copies. */
export const isOwnBareJid = (senderJid: SenderJid, userId: string | undefined): boolean =>
  senderJid === undefined || (!!userId && senderJid === makeUserJid(userId));

/** The account or one of its devices. */
export const isOwnAccount = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnBareJid(senderJid === undefined ? senderJid : removeResource(senderJid), userId);

export const isChatServer = (senderJid: SenderJid): boolean => senderJid === getChatDomain();

/** Who may push counters, blocks, archives and the conversation list. */
export const isOwnAccountOrServer = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnAccount(senderJid, userId) || isChatServer(senderJid);

/** A room or one of its occupants. */
export const isOnRoomDomain = (senderJid: SenderJid): boolean =>
  senderJid !== undefined && removeResource(senderJid).endsWith(`@${getRoomDomain()}`);

/** The room itself, not an occupant whose words it passes on. */
export const isFromRoom = (senderJid: SenderJid): boolean =>
  isOnRoomDomain(senderJid) && !senderJid?.includes('/');
