import type {TabName} from '#/shell/tabs/getTabBarIcon';

/** How a route's screen views are tracked, and when an open route is reused. */
export interface RouteSpec {
  /**
   * The screen's name for analytics. Without a name, screen views are only tracked if the route was
   * opened with params.
   */
  screenName?: string;
  /** Maps the route's params to the names that they have in the tracked event. */
  trackingParameters?: Readonly<Record<string, string>>;
  /** If a route with the same ID is already open, `navigate` returns to that route. */
  getId?: (params: Readonly<Record<string, unknown>>) => string;
}

const championshipParameter = {championshipId: 'championshipId'};
const gameParameter = {gameId: 'gameId'};
/** Returns the same ID for all params, so that the route can be open only once per stack. */
const getSingletonId = (): string => '';
const getRouteId = ({id}: Readonly<Record<string, unknown>>): string => String(id);

/** All routes of the main stack, which contains the tabs and every screen above them. */
export const ROUTES = {
  TabBar: {},
  RoutingScreen: {screenName: 'Re-routing Screen'},
  Notifications: {screenName: 'Notifications'},
  NotificationPermissions: {},

  Turnstile: {getId: getSingletonId},
  VerifyEmail: {getId: getSingletonId},

  DescriptionDetails: {screenName: 'Tournament Description Details'},
  ErrorScreen: {screenName: 'Tournament Join Error Screen'},
  ImagePreview: {screenName: 'View Post Image'},
  AndroidVideoModal: {},

  Matchroom: {screenName: 'Matchroom'},
  TeamLineup: {screenName: 'Change Match Team Lineup', trackingParameters: championshipParameter},
  MatchroomTeam: {screenName: 'View Matchroom Team'},
  SetResults: {screenName: 'Set Manual Results'},
  MatchHistory: {screenName: 'User Match History'},
  MatchOverview: {screenName: 'Upcoming Tournament Match', trackingParameters: {game: 'gameId'}},
  Matches: {screenName: 'User Matches'},
  MatchCheckin: {
    screenName: 'Match Checkin',
    trackingParameters: championshipParameter,
    getId: getSingletonId,
  },

  Messages: {screenName: 'Chat Messages'},
  ChatMemberList: {screenName: 'Chat Member List'},
  NewChat: {},

  Championship: {
    screenName: 'Championship Screen',
    trackingParameters: {id: 'championshipId'},
    getId: getRouteId,
  },
  CountriesList: {screenName: 'All Countries List', trackingParameters: championshipParameter},
  EndOfTournament: {screenName: 'End Of Tournament', trackingParameters: championshipParameter},
  MyTournaments: {screenName: 'User Tournaments'},
  FFAMatchRankings: {screenName: 'FFA Match Rankings', trackingParameters: championshipParameter},
  JoinSoloQueue: {
    screenName: 'Tournament Join Solo Queue',
    trackingParameters: championshipParameter,
  },
  JoinScreeningSteps: {
    screenName: 'Tournament Screening Steps',
    trackingParameters: championshipParameter,
  },
  JoinScreeningStep: {
    screenName: 'Tournament Screening Step',
    trackingParameters: championshipParameter,
  },

  Organizer: {screenName: 'Organizer Screen', getId: getRouteId},
  Hubs: {screenName: 'Hubs'},
  Hub: {screenName: 'View Hub', getId: getRouteId},
  AcceptInvite: {getId: getSingletonId},

  Teams: {screenName: 'Teams'},
  InvitePlayers: {screenName: 'Invite Player To Team'},
  InviteToTeam: {screenName: 'Invite User To Team'},
  CreateTeam: {screenName: 'Create Team', trackingParameters: {selectedGame: 'gameId'}},
  Team: {screenName: 'Team Screen', getId: getRouteId},
  EditTeam: {screenName: 'Edit Premade Team'},
  TeamManage: {screenName: 'Manage Tournament Roster', trackingParameters: championshipParameter},
  TeamMembers: {screenName: 'View Tournament Team Members'},
  TeamPlayersSelection: {
    screenName: 'Tournament Team Player Selection',
    trackingParameters: championshipParameter,
  },
  SelectTeam: {
    screenName: 'Select Team for Tournament',
    trackingParameters: {game: 'gameId', ...championshipParameter},
  },

  User: {
    screenName: 'User Profile',
    getId: ({id = '', nickname = ''}) => `${id}|${nickname}`,
  },
  Games: {screenName: 'View User Games'},
  ConnectedAccounts: {screenName: 'User Connected Accounts'},
  GlobalSearch: {screenName: 'Global Search'},
  SeeAllSearchResults: {screenName: 'See All Global Search Results'},
  FriendRequests: {screenName: 'Friend Requests'},
  SearchFriends: {screenName: 'Search Friends'},

  CreatePost: {screenName: 'Create Post'},
  Post: {screenName: 'View Post', getId: getRouteId},
  WhoToFollow: {screenName: 'Who To Follow'},

  SelectRegion: {screenName: 'Select Game Region', trackingParameters: gameParameter},
  ManualRegistration: {screenName: 'Manual Game Registration', trackingParameters: gameParameter},
  NestedRegistration: {screenName: 'Nested Game Registration', trackingParameters: gameParameter},
  GameStats: {screenName: 'Game Stats', trackingParameters: gameParameter},
  SeeAllStatsByMap: {screenName: 'All Game Stats by Map', trackingParameters: gameParameter},
  DetailedStatsByMap: {screenName: 'Detailed Game Stats by Map', trackingParameters: gameParameter},
  PerformanceGraph: {screenName: 'Game Performance Graph', trackingParameters: gameParameter},

  Missions: {screenName: 'User Missions'},
  Mission: {screenName: 'Mission Screen', getId: getRouteId},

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

/** The first screens of the tabs. */
export const TAB_ROOTS = {
  Home: {screenName: 'Home Feed'},
  Chats: {screenName: 'Chats Tab'},
  CurrentGame: {screenName: 'Game Screen', trackingParameters: {id: 'gameId'}},
  GameLibrary: {screenName: 'Game Library'},
  Friends: {screenName: 'Friends Tab'},
  Menu: {screenName: 'Menu Tab'},
} as const satisfies Record<string, RouteSpec>;

export type TabRootName = keyof typeof TAB_ROOTS;

/** The tabs from left to right, each followed by its possible first screens. */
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

/** How the player got to a screen, for analytics. */
export type Origin = 'Default Navigation' | 'Deeplink' | 'Push Notification';

/**
 * Returns a route's data for analytics, which is passed to the route as default params. Callers can
 * override these params when they open the route.
 */
export function getTrackingParams(name: string, {screenName, trackingParameters}: RouteSpec) {
  if (!screenName) return undefined;
  const origin: Origin = 'Default Navigation';
  return {screenId: name, screenName, origin, ...(trackingParameters && {trackingParameters})};
}
