export const ChannelTypes = {
  HUB: 'HUB',
  NESTED_HUB: 'NESTED_HUB',
  PARTY: 'PARTY',
  TEAM: 'TEAM',
  USER: 'USER',
  MATCH_ROOM: 'MATCH_ROOM',
  MATCH_TEAM: 'MATCH_TEAM',
  CHAMPIONSHIP: 'CHAMPIONSHIP',
  LOBBY: 'LOBBY',
} as const;
export type ChannelType = keyof typeof ChannelTypes;

type Grouping = Partial<Record<ChannelType, ChannelType>>;

const grouping = (...types: ChannelType[]): Grouping =>
  Object.fromEntries(types.map(type => [type, type]));

export const GROUP_CHAT_TYPES = grouping(
  ...Object.values(ChannelTypes).filter(type => type !== 'USER'),
);
/** The channels of the chat list. */
export const ALLOWED_IN_SIDEBAR = grouping('USER', 'PARTY', 'TEAM');
export const USER_SUMMARY_REQUIRED = grouping('USER', 'PARTY', 'TEAM', 'MATCH_ROOM');
/** Rooms whose members' roles say what they may do. */
export const HAVE_ROLES = grouping('HUB', 'CHAMPIONSHIP');
export const HUB_TYPES = grouping('HUB', 'NESTED_HUB');
export const MATCH_TYPES = grouping('MATCH_ROOM', 'MATCH_TEAM');
export const REQUIRE_SECONDARY_ID = grouping('MATCH_TEAM', 'NESTED_HUB');

export const isChannelTypeIn = (types: Grouping, type: ChannelType | undefined): boolean =>
  type !== undefined && type in types;

export const isRoomType = (type: ChannelType | undefined) =>
  isChannelTypeIn(GROUP_CHAT_TYPES, type);

export const SecondaryHubTypes = {COMMUNITY: 'COMMUNITY'} as const;

export const GroupChatPrefixes = {
  TEAM: 'team',
  MATCH: 'match',
  HUB: 'hub',
  CHAMPIONSHIP: 'championship',
  LOBBY: 'lobby',
} as const;

export const GroupChatSuffixes = {GENERAL: 'general'} as const;
