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

type ChannelTypeSet = Partial<Record<ChannelType, ChannelType>>;

/** Creates an object whose keys are the given types. */
const createTypeSet = (...types: ChannelType[]): ChannelTypeSet =>
  Object.fromEntries(types.map(type => [type, type]));

/** The types of rooms, which are all channels except one-to-one chats. */
export const GROUP_CHAT_TYPES = createTypeSet(
  ...Object.values(ChannelTypes).filter(type => type !== 'USER'),
);
/** The types of channels that appear in the chat list. */
export const ALLOWED_IN_SIDEBAR = createTypeSet('USER', 'PARTY', 'TEAM');
export const USER_SUMMARY_REQUIRED = createTypeSet('USER', 'PARTY', 'TEAM', 'MATCH_ROOM');
/** The types of rooms in which a member's permissions depend on the member's roles. */
export const HAVE_ROLES = createTypeSet('HUB', 'CHAMPIONSHIP');
export const HUB_TYPES = createTypeSet('HUB', 'NESTED_HUB');
export const MATCH_TYPES = createTypeSet('MATCH_ROOM', 'MATCH_TEAM');
/** The types whose channel ids contain a `secondaryId`. */
export const REQUIRE_SECONDARY_ID = createTypeSet('MATCH_TEAM', 'NESTED_HUB');

export const isChannelTypeIn = (types: ChannelTypeSet, type: ChannelType | undefined): boolean =>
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
