import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {type ChannelType, isRoomType} from './channelTypes';

/** The domain of every user's address, and the chat server's own. */
export const getChatDomain = (): string => getSetting('__XMPP_DOMAIN__');

/** The domain of every room's address. */
export const roomDomain = (): string =>
  getSetting('__XMPP_ROOM_DOMAIN__') || `conference.${getChatDomain()}`;

export const userJid = (userId: string): string => `${userId}@${getChatDomain()}`;

interface Address {
  channelId: string;
  channelType?: ChannelType;
  /** The occupant of a room. A user's address never gets one. */
  resource?: string;
}

export function jidConstructor({channelType, channelId, resource}: Address): string {
  if (!isRoomType(channelType)) return userJid(channelId);
  return `${channelId}@${roomDomain()}${resource ? `/${resource}` : ''}`;
}

/** Addresses come from outside: one that can't be read is logged and gives false. */
function makePartSelector<T>(part: string, cut: (jid: string) => T | false) {
  return (jid: unknown): T | false => {
    if (!jid) {
      logger.error(`no jid passed to jidSelector ${part}.`);
      return false;
    }
    const value = typeof jid === 'string' && cut(jid);
    if (value === false) logger.error(`Error trying to select the '${part}' of jid: ${jid}.`);
    return value;
  };
}

export const selectNode = makePartSelector('node', jid => jid.split('@', 1)[0] ?? false);

export const selectDomain = makePartSelector(
  'domain',
  jid => jid.split('@')[1]?.split('/')[0] ?? false,
);

export const selectResource = makePartSelector('resource', jid => jid.split('/')[1]);

/** The user behind an occupant's address, whose resource is their id or their whole address. */
export const getOccupantUserId = (jid: string | undefined): string | undefined =>
  jid?.split('/')[1]?.split('@')[0] || undefined;
