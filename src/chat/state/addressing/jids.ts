import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {type ChannelType, isRoomType} from './channelTypes';

// A JID is an address in XMPP, the chat's protocol: "user@domain/device" or "room@domain/member".

/** The domain of the chat server and of all user addresses. */
export const getChatDomain = (): string => getSetting('__XMPP_DOMAIN__');

/** The domain of all room addresses. */
export const getRoomDomain = (): string =>
  getSetting('__XMPP_ROOM_DOMAIN__') || `conference.${getChatDomain()}`;

export const makeUserJid = (userId: string): string => `${userId}@${getChatDomain()}`;

interface ChannelAddress {
  channelId: string;
  channelType?: ChannelType;
  /** The id of a room's member. If set, the address is that of the member instead of the room. */
  resource?: string;
}

/** Returns the XMPP address (JID) of a channel. */
export function jidConstructor({channelType, channelId, resource}: ChannelAddress): string {
  if (!isRoomType(channelType)) return makeUserJid(channelId);
  return `${channelId}@${getRoomDomain()}${resource ? `/${resource}` : ''}`;
}

/**
 * Creates a function that returns a part of an address. If the address is invalid, the function
 * logs an error and returns false. It never throws, because other users and servers can send
 * invalid addresses.
 */
function createJidPartSelector<T>(partName: string, extractPart: (jid: string) => T | false) {
  return (jid: unknown): T | false => {
    if (!jid) {
      logger.error(`no jid passed to jidSelector ${partName}.`);
      return false;
    }
    const value = typeof jid === 'string' && extractPart(jid);
    if (value === false) logger.error(`Error trying to select the '${partName}' of jid: ${jid}.`);
    return value;
  };
}

/** Returns the channel id in an address, which is the part before the "@". Not a Redux selector. */
export const selectNode = createJidPartSelector('node', jid => jid.split('@', 1)[0] ?? false);

export const selectDomain = createJidPartSelector(
  'domain',
  jid => jid.split('@')[1]?.split('/')[0] ?? false,
);

export const selectResource = createJidPartSelector('resource', jid => jid.split('/')[1]);

/** Returns the user id in a room member's address, such as "ann" in "room@domain/ann@domain". */
export const getOccupantUserId = (jid: string | undefined): string | undefined =>
  jid?.split('/')[1]?.split('@')[0] || undefined;
