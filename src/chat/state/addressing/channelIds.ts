import {type ChannelType, GroupChatPrefixes, GroupChatSuffixes} from './channelTypes';

const {TEAM, MATCH, HUB, CHAMPIONSHIP, LOBBY} = GroupChatPrefixes;
const {GENERAL} = GroupChatSuffixes;
/** Hyphens divide each GUID into five parts. */
const GUID_PART_COUNT = 5;

export interface ChannelEntity {
  guid: string;
  /** Only set for the room of a faction (team) in a match, and for an additional room of a hub. */
  secondaryId?: string;
}

/**
 * Returns the id of an entity's channel. This is the part of the channel's XMPP address (JID)
 * before the "@", which is called the node.
 */
export function guidToJidNode({
  guid,
  secondaryId,
  channelType,
}: ChannelEntity & {channelType: ChannelType}): string {
  switch (channelType) {
    case 'USER':
      return guid;
    case 'HUB':
      return `${HUB}-${guid}-${GENERAL}`;
    case 'NESTED_HUB':
      return `${HUB}-${guid}-${secondaryId}`;
    case 'PARTY':
    case 'TEAM':
      return `${TEAM}-${guid}`;
    case 'MATCH_ROOM':
      return `${MATCH}-${guid}`;
    case 'MATCH_TEAM':
      return `${TEAM}-${guid}_${secondaryId}`;
    case 'CHAMPIONSHIP':
      return `${CHAMPIONSHIP}-${guid}-${GENERAL}`;
    case 'LOBBY':
      return `${LOBBY}-${guid}-${GENERAL}`;
    default:
      throw new Error(`Unknown channel type ${channelType}`);
  }
}

/**
 * Derives a channel's type from its id. Parties count as teams, because the ids of parties and
 * teams have the same format.
 */
export function getJidNodeChannelType(channelId: string): ChannelType {
  const parts = channelId.split('-');
  switch (parts[0]) {
    case TEAM:
      return channelId.includes('_') ? 'MATCH_TEAM' : 'TEAM';
    case MATCH:
      return 'MATCH_ROOM';
    case CHAMPIONSHIP:
      return 'CHAMPIONSHIP';
    case LOBBY:
      return 'LOBBY';
    case HUB:
      return parts.at(-1) === GENERAL ? 'HUB' : 'NESTED_HUB';
    default:
      return 'USER';
  }
}

/** Returns the entity to which a channel belongs, such as a team or a match. */
export function jidNodeToGuid(channelId: string): ChannelEntity {
  const rest = channelId.slice(channelId.indexOf('-') + 1);
  switch (getJidNodeChannelType(channelId)) {
    case 'USER':
      return {guid: channelId};
    case 'MATCH_TEAM': {
      const [guid = rest, secondaryId] = rest.split('_');
      return {guid, secondaryId};
    }
    case 'NESTED_HUB': {
      const parts = rest.split('-');
      return {
        guid: parts.slice(0, GUID_PART_COUNT).join('-'),
        secondaryId: parts.slice(GUID_PART_COUNT).join('-'),
      };
    }
    case 'MATCH_ROOM':
    case 'TEAM':
      return {guid: rest};
    default:
      return {guid: rest.split(`-${GENERAL}`)[0] || rest};
  }
}
