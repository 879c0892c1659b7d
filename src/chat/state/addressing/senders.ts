// Checks who sent a stanza (a message, presence or query in XMPP), because anybody can send forged
// stanzas.
import {getChatDomain, getRoomDomain, makeUserJid} from './jids';

/** The sender's address. Undefined if the server omitted the sender. */
type SenderJid = string | undefined;

/**
 * Removes the part after the slash of an XMPP address: "ann@chat.test/phone" becomes
 * "ann@chat.test".
 */
const removeResource = (jid: SenderJid): SenderJid => jid?.split('/', 1)[0];

/**
 * Whether the stanza comes from the user's account on the server, and not from one of the user's
 * devices.
 */
export const isOwnAccount = (senderJid: SenderJid, userId: string | undefined): boolean =>
  // The server omits the sender only in stanzas from the user's own account.
  senderJid === undefined || (!!userId && senderJid === makeUserJid(userId));

/** Whether the user's own account or one of the user's devices sent the stanza. */
export const isOwnAccountOrDevice = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnAccount(removeResource(senderJid), userId);

export const isChatServer = (senderJid: SenderJid): boolean => senderJid === getChatDomain();

/**
 * Whether the user's own account, one of the user's devices or the server sent the stanza. Only
 * these senders are allowed to change the user's counters, blocks, archive and conversation list.
 */
export const isOwnAccountOrServer = (senderJid: SenderJid, userId: string | undefined): boolean =>
  isOwnAccountOrDevice(senderJid, userId) || isChatServer(senderJid);

/** Whether a room or a member of a room sent the stanza. */
export const isOnRoomDomain = (senderJid: SenderJid): boolean =>
  removeResource(senderJid)?.endsWith(`@${getRoomDomain()}`) ?? false;

/** Whether the room itself sent the stanza, and not one of its members. */
export const isFromRoom = (senderJid: SenderJid): boolean =>
  isOnRoomDomain(senderJid) && !senderJid?.includes('/');
