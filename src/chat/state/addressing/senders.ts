// Who may say what. The server stamps every stanza with its sender, and leaves the stamp out only
// on what it says for the user's own account.
import {getChatDomain, roomDomain, userJid} from './jids';

type From = string | undefined;

function bare(jid: string): string {
  const slash = jid.indexOf('/');
  return slash < 0 ? jid : jid.slice(0, slash);
}

/** The account itself, as the server speaks for it: the only sender of carbon copies. */
export const isOwnBareJid = (from: From, userId: string | undefined): boolean =>
  from === undefined || (!!userId && from === userJid(userId));

/** The account or one of its devices. */
export const isOwnAccount = (from: From, userId: string | undefined): boolean =>
  isOwnBareJid(from === undefined ? from : bare(from), userId);

export const isChatServer = (from: From): boolean => from === getChatDomain();

/** Who may push counters, blocks, archives and the conversation list. */
export const isAccountOrServer = (from: From, userId: string | undefined): boolean =>
  isOwnAccount(from, userId) || isChatServer(from);

/** A room or one of its occupants. */
export const isOnRoomDomain = (from: From): boolean =>
  from !== undefined && bare(from).endsWith(`@${roomDomain()}`);

/** The room itself, not an occupant whose words it passes on. */
export const isFromRoom = (from: From): boolean => isOnRoomDomain(from) && !from?.includes('/');
