import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {type ChannelType, isRoomType} from './channelTypes';

/** The domain of every user's address, and the chat server's own. */
export const getChatDomain = (): string => getSetting('__XMPP_DOMAIN__');

/** The domain of every room's address. */
export const getRoomDomain = (): string =>
  getSetting('__XMPP_ROOM_DOMAIN__') || `conference.${getChatDomain()}`;

export const makeUserJid = (userId: string): string => `${userId}@${getChatDomain()}`;

interface ChannelAddress {
  channelId: string;
  channelType?: ChannelType;
  /** The occupant of a room. A user's address never gets one. */
  resource?: string;
}

export function jidConstructor({channelType, channelId, resource}: ChannelAddress): string {
  if (!isRoomType(channelType)) return makeUserJid(channelId);
  return `${channelId}@${getRoomDomain()}${resource ? `/${resource}` : ''}`;
}

/** Addresses come from outside: one that can't be read is logged and gives false. */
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

export const selectNode = createJidPartSelector('node', jid => jid.split('@', 1)[0] ?? false);

export const selectDomain = createJidPartSelector(
  'domain',
  jid => jid.split('@')[1]?.split('/')[0] ?? false,
);

export const selectResource = createJidPartSelector('resource', jid => jid.split('/')[1]);

/** The user behind an occupant's address, whose resource is their id or their whole address. */
export const getOccupantUserId = (jid: string | undefined): string | undefined =>
  jid?.split('/')[1]?.split('@')[0] || undefined;
