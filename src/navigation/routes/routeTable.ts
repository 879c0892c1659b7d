import type {TabName} from '#/shell/tabs/tabBarIcon';

/** How a route of the main stack is named for tracking, and how two openings of it are told apart. */
export interface RouteSpec {
  /** The name under which its screen views are counted; routes without one are not counted. */
  screenName?: string;
  /** Which of its params go into the tracked event, and under which name. */
  trackingParameters?: Readonly<Record<string, string>>;
  /** Opening the route with the id of one that is open already returns to that one. */
  identity?: (params: Readonly<Record<string, unknown>>) => string;
}

const championship = {championshipId: 'championshipId'};
const game = {gameId: 'gameId'};
/** There is never more than one in a stack. */
const single = (): string => '';
const byId = ({id}: Readonly<Record<string, unknown>>): string => String(id);

/** Every route that the signed-in app can have above its tabs. */
export const ROUTES = {
  TabBar: {},
  RoutingScreen: {screenName: 'Re-routing Screen'},
  Notifications: {screenName: 'Notifications'},
  NotificationPermissions: {},

  Turnstile: {identity: single},
  VerifyEmail: {identity: single},

  DescriptionDetails: {screenName: 'Tournament Description Details'},
  ErrorScreen: {screenName: 'Tournament Join Error Screen'},
  ImagePreview: {screenName: 'View Post Image'},
  AndroidVideoModal: {},

  Matchroom: {screenName: 'Matchroom'},
  TeamLineup: {screenName: 'Change Match Team Lineup', trackingParameters: championship},
  MatchroomTeam: {screenName: 'View Matchroom Team'},
  SetResults: {screenName: 'Set Manual Results'},
  MatchHistory: {screenName: 'User Match History'},
  MatchOverview: {screenName: 'Upcoming Tournament Match', trackingParameters: {game: 'gameId'}},
  Matches: {screenName: 'User Matches'},
  MatchCheckin: {
    screenName: 'Match Checkin',
    trackingParameters: championship,
    identity: single,
  },

  Messages: {screenName: 'Chat Messages'},
  ChatMemberList: {screenName: 'Chat Member List'},
  NewChat: {},

  Championship: {
    screenName: 'Championship Screen',
    trackingParameters: {id: 'championshipId'},
    identity: byId,
  },
  CountriesList: {screenName: 'All Countries List', trackingParameters: championship},
  EndOfTournament: {screenName: 'End Of Tournament', trackingParameters: championship},
  MyTournaments: {screenName: 'User Tournaments'},
  FFAMatchRankings: {screenName: 'FFA Match Rankings', trackingParameters: championship},
  JoinSoloQueue: {screenName: 'Tournament Join Solo Queue', trackingParameters: championship},
  JoinScreeningSteps: {screenName: 'Tournament Screening Steps', trackingParameters: championship},
  JoinScreeningStep: {screenName: 'Tournament Screening Step', trackingParameters: championship},

  Organizer: {screenName: 'Organizer Screen', identity: byId},
  Hubs: {screenName: 'Hubs'},
  Hub: {screenName: 'View Hub', identity: byId},
  AcceptInvite: {identity: single},

  Teams: {screenName: 'Teams'},
  InvitePlayers: {screenName: 'Invite Player To Team'},
  InviteToTeam: {screenName: 'Invite User To Team'},
  CreateTeam: {screenName: 'Create Team', trackingParameters: {selectedGame: 'gameId'}},
  Team: {screenName: 'Team Screen', identity: byId},
  EditTeam: {screenName: 'Edit Premade Team'},
  TeamManage: {screenName: 'Manage Tournament Roster', trackingParameters: championship},
  TeamMembers: {screenName: 'View Tournament Team Members'},
  TeamPlayersSelection: {
    screenName: 'Tournament Team Player Selection',
    trackingParameters: championship,
  },
  SelectTeam: {
    screenName: 'Select Team for Tournament',
    trackingParameters: {game: 'gameId', ...championship},
  },

  User: {
    screenName: 'User Profile',
    identity: ({id = '', nickname = ''}) => `${id}|${nickname}`,
  },
  Games: {screenName: 'View User Games'},
  ConnectedAccounts: {screenName: 'User Connected Accounts'},
  GlobalSearch: {screenName: 'Global Search'},
  SeeAllSearchResults: {screenName: 'See All Global Search Results'},
  FriendRequests: {screenName: 'Friend Requests'},
  SearchFriends: {screenName: 'Search Friends'},

  CreatePost: {screenName: 'Create Post'},
  Post: {screenName: 'View Post', identity: byId},
  WhoToFollow: {screenName: 'Who To Follow'},

  SelectRegion: {screenName: 'Select Game Region', trackingParameters: game},
  ManualRegistration: {screenName: 'Manual Game Registration', trackingParameters: game},
  NestedRegistration: {screenName: 'Nested Game Registration', trackingParameters: game},
  GameStats: {screenName: 'Game Stats', trackingParameters: game},
  SeeAllStatsByMap: {screenName: 'All Game Stats by Map', trackingParameters: game},
  DetailedStatsByMap: {screenName: 'Detailed Game Stats by Map', trackingParameters: game},
  PerformanceGraph: {screenName: 'Game Performance Graph', trackingParameters: game},

  Missions: {screenName: 'User Missions'},
  Mission: {screenName: 'Mission Screen', identity: byId},

  Account: {screenName: 'Account Settings'},
  SettingsAbout: {screenName: 'About App'},
  SettingsNotifications: {screenName: 'Notification Settings'},
  BlockedProfiles: {screenName: 'Blocked Profiles'},
  SettingsLanguage: {screenName: 'Account Language Settings'},
  SettingsSound: {screenName: 'Account Sound Settings'},
  SettingsTimezone: {screenName: 'Account Timezone Settings'},
  SettingsNickname: {screenName: 'Account Nickname Settings'},
  SettingsEmail: {screenName: 'Account Email Settings'},
  SettingsName: {screenName: 'Account Name Settings'},
  SettingsCountry: {screenName: 'Account Country Settings'},
  SettingsGender: {screenName: 'Account Gender Settings'},
  SettingsBirthday: {screenName: 'Account Birthday Settings'},
  SettingsAddress: {screenName: 'Account Address Settings'},
  SettingsContentPreferences: {screenName: 'Account Content Preferences Settings'},

  Storybook: {},
} as const satisfies Record<string, RouteSpec>;

export type RouteName = keyof typeof ROUTES;

/** The screens at the root of each tab. */
export const TAB_ROOTS = {
  Home: {screenName: 'Home Feed'},
  Chats: {screenName: 'Chats Tab'},
  CurrentGame: {screenName: 'Game Screen', trackingParameters: {id: 'gameId'}},
  GameLibrary: {screenName: 'Game Library'},
  Friends: {screenName: 'Friends Tab'},
  Menu: {screenName: 'Menu Tab'},
} as const satisfies Record<string, RouteSpec>;

export type TabRootName = keyof typeof TAB_ROOTS;

/** The tabs from left to right, each with the screens at the root of its own stack. */
export const TABS: readonly (readonly [TabName, ...TabRootName[]])[] = [
  ['HomeNavigator', 'Home'],
  ['ChatNavigator', 'Chats'],
  ['GameLibraryNavigator', 'CurrentGame', 'GameLibrary'],
  ['FriendsNavigator', 'Friends'],
  ['MenuNavigator', 'Menu'],
];

export function isTabRoot(name: string | undefined): boolean {
  return name !== undefined && Object.hasOwn(TAB_ROOTS, name);
}

/** How the player came to a screen. */
export type Origin = 'Default Navigation' | 'Deeplink' | 'Push Notification';

/** The params with which every counted route begins; whoever opens it may add to them. */
export function trackingParams(name: string, {screenName, trackingParameters}: RouteSpec) {
  if (!screenName) return undefined;
  const origin: Origin = 'Default Navigation';
  return {screenId: name, screenName, origin, ...(trackingParameters && {trackingParameters})};
}
