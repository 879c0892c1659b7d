/*
 * Defines, at compile time only, which params each route takes. `ScreenParams` is the source:
 * `RouteParams` adds the common params to it, and `RouteTarget` pairs each route name with its
 * params for the functions that open screens. The root navigator's types nest these targets, and
 * the global declaration at the end passes everything on to React Navigation's own types.
 */
import type {AndroidVideoModalParams} from '#/embeds/video/AndroidVideoModalScreen';
import type {Teams} from '#/matchmaking/data/match/types';
import type {TabName} from '#/shell/tabs/getTabBarIcon';
import type {ScreeningStep} from '#/tournaments/data/screening/types';
import type {TeamManageParams} from '#/tournaments/joining/roster/TeamManageScreen';
import type {TeamMembersParams} from '#/tournaments/joining/roster/TeamMembersScreen';
import type {TeamPlayersSelectionParams} from '#/tournaments/joining/roster/TeamPlayersSelectionScreen';
import type {FFAMatchParams} from '#/tournaments/screens/bracket/FFAMatchRankingsScreen';
import type {ImagePreviewParams} from '#/ui/preview/ImagePreviewScreen';
import type {ErrorScreenParams} from '#/ui/states/ErrorScreen';
import type {RouteName, TabRootName} from './routeTable';

/** The params of each route. `undefined` means that the route can be opened without params. */
export interface ScreenParams {
  /**
   * `getModalId` reads `inviteCode` by this name. The code "abc" gives the modal ID
   * "AcceptInvite,abc", so another code gets a modal of its own.
   */
  AcceptInvite: {inviteCode?: string; type?: string};
  Account: undefined;
  AndroidVideoModal: AndroidVideoModalParams;
  BlockedProfiles: undefined;
  Championship: {id: string; tab?: string};
  ConnectedAccounts: {id: string};
  CountriesList: {championshipId: string};
  CreatePost: undefined;
  /**
   * The route table tracks `selectedGame` as `gameId`. That mapping holds plain strings, so the
   * compiler won't notice if a param is renamed only here.
   */
  CreateTeam: {selectedGame?: string; callSource?: RouteName} | undefined;
  ChatMemberList: {channelId: string};
  Chats: undefined;
  CurrentGame: {id?: string; type?: string} | undefined;
  DescriptionDetails: {description?: string} | undefined;
  DetailedStatsByMap: MapStatsParams & {mapId: string; mapSegment: Record<string, string>};
  EditTeam: {teamId: string};
  EndOfTournament: {championshipId: string; position: number};
  ErrorScreen: ErrorScreenParams | undefined;
  FFAMatchRankings: FFAMatchParams;
  FriendRequests: undefined;
  Friends: undefined;
  GameLibrary: undefined;
  GameStats: {id?: string; nickname?: string; gameId: string};
  Games: {id?: string; callSource?: RouteName} | undefined;
  Home: undefined;
  GlobalSearch: undefined;
  Hub: {id: string; title?: string};
  Hubs: undefined;
  ImagePreview: ImagePreviewParams;
  InvitePlayers: {teamId: string};
  InviteToTeam: {userId: string};
  JoinScreeningStep: {championshipId: string; step: ScreeningStep; isViewOnly?: boolean};
  JoinScreeningSteps: {championshipId: string; isViewOnly?: boolean};
  JoinSoloQueue: {championshipId: string};
  ManualRegistration: {gameId: string; isReconnect?: boolean};
  /**
   * Each field is optional, but the object itself is required. When a tab opens over a check-in,
   * `openInTab` opens the check-in again with these same params, so they must be enough to rebuild
   * the screen.
   */
  MatchCheckin: {matchId?: string; championshipId?: string; hasOpenedItself?: boolean};
  MatchHistory: {data: {id: string; gameId: string}};
  MatchOverview: {teams: Teams; game?: string; championshipType?: string; gameModeLabel?: string};
  Matches: undefined;
  /**
   * `matchId` and `userId` are part of the modal's ID. Match "m1" gives "Matchroom,,m1,", and with
   * the user "u1" it gives "Matchroom,,m1,u1", so the two perspectives are separate modals.
   */
  Matchroom: {matchId: string; gameId?: string; userId?: string};
  MatchroomTeam: {matchId: string; teamId?: string};
  Menu: undefined;
  Messages: {channelId: string; channelType?: string; secondaryId?: string | null; userId?: string};
  MyTournaments: undefined;
  Mission: {id?: string} | undefined;
  Missions: undefined;
  NestedRegistration: {gameId: string; isReconnect?: boolean};
  NewChat: undefined;
  NotificationPermissions: {isForcedOpen?: boolean} | undefined;
  Notifications: undefined;
  Organizer: {id: string};
  PerformanceGraph: {id: string; gameId: string; defaultStatId: string};
  /**
   * Only `id` identifies an open post. The same post with another `feedId` has the same route ID.
   */
  Post: {id: string; feedId: string; writeComment?: boolean};
  RoutingScreen: {type: string; id: string};
  /**
   * A function can't be serialized, so a navigation state that contains this route can be kept in
   * memory but not written out as JSON.
   */
  SearchFriends:
    | {onComparison?(userId: string): void; isComparingCurrentUser?: boolean}
    | undefined;
  SeeAllSearchResults: {query: string; type: string};
  SeeAllStatsByMap: MapStatsParams;
  SelectRegion: {gameId: string; regions?: readonly string[]; selectedRegion?: string};
  SelectTeam: {game: string; championshipId: string};
  SetResults: {matchId: string};
  SettingsAbout: undefined;
  SettingsAddress: undefined;
  SettingsBirthday: undefined;
  SettingsContentPreferences: undefined;
  SettingsCountry: undefined;
  SettingsEmail: undefined;
  SettingsGender: undefined;
  SettingsLanguage: undefined;
  SettingsName: undefined;
  SettingsNickname: undefined;
  SettingsNotifications: undefined;
  SettingsSound: undefined;
  SettingsTimezone: undefined;
  Storybook: {screen?: string} | undefined;
  TabBar: {screen: TabName; params?: TabRootTarget} | undefined;
  Team: {id: string};
  TeamLineup: {championshipId: string; matchId: string};
  TeamManage: TeamManageParams;
  TeamMembers: TeamMembersParams;
  TeamPlayersSelection: TeamPlayersSelectionParams;
  Teams: undefined;
  Turnstile: undefined;
  /**
   * The route ID joins both fields: `{id: '7'}` gives "7|" and `{nickname: 'kim'}` gives "|kim". A
   * profile opened by ID and the same profile opened by nickname therefore count as different
   * routes.
   */
  User: {id?: string; nickname?: string};
  VerifyEmail: {verifyCode?: string} | undefined;
  WhoToFollow: undefined;
}

/** Params that every route accepts: the header's title, and how the player got to the screen. */
type CommonParams = {label?: string; origin?: string};
/**
 * The brackets stop the condition from being applied to each member of a union. Without them, the
 * `undefined` in `CurrentGame` would add a bare `CommonParams` to the result. `Extract` keeps
 * `undefined` for routes with optional params and adds nothing for routes such as `Post`.
 */
type WithCommonParams<Params> = [Params] extends [undefined]
  ? CommonParams | undefined
  : (NonNullable<Params> & CommonParams) | Extract<Params, undefined>;

/**
 * A route in the table without an entry in `ScreenParams` is a compile error here.
 */
export type RouteParams = {[Name in RouteName | TabRootName]: WithCommonParams<ScreenParams[Name]>};

/** A route's name together with matching params. */
export type RouteTarget<Names extends keyof RouteParams = keyof RouteParams> = {
  /**
   * Indexing with `[Names]` turns the mapped type into a union, so checking `screen` narrows
   * `params`. `{screen: 'Friends'}` is complete, but `{screen: 'Post'}` lacks its required params.
   */
  [Name in Names]: undefined extends RouteParams[Name]
    ? {screen: Name; params?: RouteParams[Name]}
    : {screen: Name; params: RouteParams[Name]};
}[Names];

/** The routes of the main stack that can be opened without params. */
export type RouteWithoutParams = {
  /**
   * Routes with required params become `never`, which disappears from the union.
   */
  [Name in RouteName]: undefined extends RouteParams[Name] ? Name : never;
}[RouteName];

export type ScreenProps<Name extends keyof ScreenParams> = {route: {params: RouteParams[Name]}};

/** The routes of the root navigator. `App` and the two modals each contain their own main stack. */
export type RootParams = {
  Update: undefined;
  Intro: undefined;
  App: NestedParams | undefined;
  MatchroomModal: NestedParams | undefined;
  Modal: NestedParams | undefined;
};

/**
 * Tab roots aren't allowed here, so they are reached through `TabBar`, then the tab, then its
 * first screen.
 */
type NestedParams = RouteTarget<RouteName>;

declare global {
  namespace ReactNavigation {
    interface RootParamList extends RootParams, RouteParams {}
  }
}

/**
 * Only `CurrentGame` takes params here. The type uses `ScreenParams`, so it doesn't include common
 * params such as `origin`.
 */
type TabRootTarget =
  | {screen: 'CurrentGame'; params?: ScreenParams['CurrentGame']}
  | {screen: Exclude<TabRootName, 'CurrentGame'>};

type MapStatsParams = {id: string; gameId: string; defaultMode: string};
