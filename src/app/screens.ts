/*
 * Maps each route name to a function that returns the component of its screen, in one table for
 * the screens above the tabs and one for the tabs themselves. A navigator that uses the tables has
 * to call the function to get the component. Nothing is rendered or registered here. Both tables
 * share one mapped type, which ties their keys to the route names and their components to the
 * params of those routes. To add a screen, add its route name and params to the navigation types
 * first, and then its entry here.
 */
import type {ComponentType} from 'react';
import {MessagesScreen} from '#/chat/screens/channel/MessagesScreen';
import {Chats} from '#/chat/screens/list/ChatsScreen';
import {NewChat} from '#/chat/screens/list/NewChatScreen';
import {ChatMemberList} from '#/chat/screens/members/ChatMemberListScreen';
import {StorybookNavigator} from '#/devtools/StorybookNavigator';
import {AndroidVideoModal} from '#/embeds/video/AndroidVideoModalScreen';
import {PostScreen} from '#/feed/comments/PostScreen';
import {CreatePostScreen} from '#/feed/composer/CreatePostScreen';
import {HomeScreen} from '#/feed/home/HomeScreen';
import {WhoToFollowScreen} from '#/feed/home/WhoToFollowScreen';
import {ManualRegistrationScreen} from '#/games/accounts/ManualRegistrationScreen';
import {NestedRegistrationScreen} from '#/games/accounts/NestedRegistrationScreen';
import {SelectRegionScreen} from '#/games/accounts/SelectRegionScreen';
import {GameLibraryScreen} from '#/games/library/GameLibraryScreen';
import {GameScreen} from '#/games/page/GameScreen';
import {HubsScreen} from '#/hubs/list/HubsScreen';
import {OrganizerScreen} from '#/hubs/organizer/OrganizerScreen';
import {HubScreen} from '#/hubs/screen/HubScreen';
import {AcceptInvite} from '#/invitations/AcceptInviteScreen';
import {MatchCheckin} from '#/matchroom/checkin/MatchCheckinScreen';
import {MatchroomTeam} from '#/matchroom/lineup/MatchroomTeamScreen';
import {TeamLineup} from '#/matchroom/lineup/TeamLineupScreen';
import {Matches} from '#/matchroom/matches/MatchesScreen';
import {MatchHistory} from '#/matchroom/matches/MatchHistoryScreen';
import {MatchOverview} from '#/matchroom/matches/MatchOverviewScreen';
import {SetResults} from '#/matchroom/results/SetResultsScreen';
import {Matchroom} from '#/matchroom/room/MatchroomScreen';
import {MissionsScreen} from '#/missions/list/MissionsScreen';
import {MissionScreen} from '#/missions/mission/MissionScreen';
import {RoutingScreen} from '#/navigation/RoutingScreen';
import type {ScreenParams, ScreenProps} from '#/navigation/routes/params';
import type {RouteName, TabRootName} from '#/navigation/routes/routeTable';
import {SettingsAboutScreen} from '#/settings/about/AboutScreen';
import {Account} from '#/settings/account/AccountScreen';
import {SettingsAddress} from '#/settings/details/AddressScreen';
import {SettingsBirthday} from '#/settings/details/BirthdayScreen';
import {SettingsCountry} from '#/settings/details/CountryScreen';
import {SettingsGender} from '#/settings/details/GenderScreen';
import {SettingsName} from '#/settings/details/NameScreen';
import {SettingsEmail} from '#/settings/email/EmailScreen';
import {SettingsNickname} from '#/settings/nickname/NicknameScreen';
import {SettingsContentPreferences} from '#/settings/preferences/ContentPreferencesScreen';
import {SettingsLanguage} from '#/settings/preferences/LanguageScreen';
import {SettingsNotifications} from '#/settings/preferences/NotificationsScreen';
import {SettingsSound} from '#/settings/preferences/SoundScreen';
import {SettingsTimezone} from '#/settings/preferences/TimezoneScreen';
import {Notifications} from '#/shell/activity/NotificationsScreen';
import {MenuScreen} from '#/shell/menu/MenuScreen';
import {NotificationPermissions} from '#/shell/notifications/NotificationPermissionsScreen';
import {GameStats} from '#/stats/screens/GameStatsScreen';
import {DetailedStatsByMap, SeeAllStatsByMap} from '#/stats/screens/MapScreens';
import {PerformanceGraph} from '#/stats/screens/PerformanceGraphScreen';
import {CreateTeamScreen} from '#/teams/create/CreateTeamScreen';
import {EditTeamScreen} from '#/teams/edit/EditTeamScreen';
import {InvitePlayersScreen} from '#/teams/invite/InvitePlayersScreen';
import {InviteToTeamScreen} from '#/teams/invite/InviteToTeamScreen';
import {TeamsScreen} from '#/teams/list/TeamsScreen';
import {TeamScreen} from '#/teams/team/TeamScreen';
import {JoinSoloQueue} from '#/tournaments/joining/join/JoinSoloQueueScreen';
import {SelectTeam} from '#/tournaments/joining/roster/SelectTeamScreen';
import {TeamManage} from '#/tournaments/joining/roster/TeamManageScreen';
import {TeamMembers} from '#/tournaments/joining/roster/TeamMembersScreen';
import {TeamPlayersSelection} from '#/tournaments/joining/roster/TeamPlayersSelectionScreen';
import {JoinScreeningStep} from '#/tournaments/joining/screening/JoinScreeningStepScreen';
import {JoinScreeningSteps} from '#/tournaments/joining/screening/JoinScreeningStepsScreen';
import {FFAMatchRankings} from '#/tournaments/screens/bracket/FFAMatchRankingsScreen';
import {TournamentListContent} from '#/tournaments/screens/ChampionshipScreen';
import {MyTournaments} from '#/tournaments/screens/mine/MyTournamentsScreen';
import {CountriesList} from '#/tournaments/screens/overview/CountriesListScreen';
import {EndOfTournament} from '#/tournaments/screens/podium/EndOfTournamentScreen';
import {ImagePreview} from '#/ui/preview/ImagePreviewScreen';
import {DescriptionDetailsScreen} from '#/ui/richtext/DescriptionDetailsScreen';
import {ErrorScreen} from '#/ui/states/ErrorScreen';
import {BlockedProfilesScreen} from '#/users/blocked/BlockedProfilesScreen';
import {FriendRequestsScreen} from '#/users/friends/FriendRequestsScreen';
import {FriendsScreen} from '#/users/friends/FriendsScreen';
import {SearchFriendsScreen} from '#/users/friends/SearchFriendsScreen';
import {GamesScreen} from '#/users/games/GamesScreen';
import {ConnectedAccountsScreen} from '#/users/profile/ConnectedAccountsScreen';
import {ProfileScreen} from '#/users/profile/ProfileScreen';
import {GlobalSearch} from '#/users/search/GlobalSearchScreen';
import {SeeAllSearchResults} from '#/users/search/SeeAllSearchResultsScreen';
import {Turnstile} from '#/verification/TurnstileScreen';
import {VerifyEmail} from '#/verification/VerifyEmailScreen';

/**
 * Requires exactly one entry for each name in `Names`: a route without a screen and a screen under
 * an unknown name both fail to compile.
 */
type Screens<Names extends keyof ScreenParams> = {
  /**
   * The component must accept the props of its own route. One that needs fewer props fits too, but
   * one that needs a prop which the route doesn't give is a type error. Two screens with
   * compatible props can still be swapped without an error, so check the pairs by eye.
   */
  [Name in Names]: () => ComponentType<ScreenProps<Name>>;
};

/**
 * The screens above the tabs, sorted by route name. A screen's code only loads when the screen
 * first opens, because the bundler delays each import until its first use.
 */
export const SCREENS: Screens<Exclude<RouteName, 'TabBar'>> = {
  // The arrow function is needed in every entry. A plain `AcceptInvite: AcceptInvite` would read
  // the import while the table is being built, and so load the screen's code at the start of the
  // app. The function should also return an imported component and not create one: a module is
  // evaluated once, so each call gives the same component, whereas a new one for each call would
  // make React mount the screen again and lose its state.
  AcceptInvite: () => AcceptInvite,
  Account: () => Account,
  AndroidVideoModal: () => AndroidVideoModal,
  BlockedProfiles: () => BlockedProfilesScreen,
  ChatMemberList: () => ChatMemberList,
  // The route and the component have different names here. Code that navigates uses the key, so a
  // search for the component's name doesn't find the places that open the screen.
  Championship: () => TournamentListContent,
  ConnectedAccounts: () => ConnectedAccountsScreen,
  CountriesList: () => CountriesList,
  CreatePost: () => CreatePostScreen,
  CreateTeam: () => CreateTeamScreen,
  DescriptionDetails: () => DescriptionDetailsScreen,
  // Shares its module with `SeeAllStatsByMap`, so opening either of the two screens loads the code
  // of both.
  DetailedStatsByMap: () => DetailedStatsByMap,
  EditTeam: () => EditTeamScreen,
  EndOfTournament: () => EndOfTournament,
  // This screen is also a route of its own, so code can navigate to it like to the others.
  ErrorScreen: () => ErrorScreen,
  FFAMatchRankings: () => FFAMatchRankings,
  FriendRequests: () => FriendRequestsScreen,
  GameStats: () => GameStats,
  Games: () => GamesScreen,
  GlobalSearch: () => GlobalSearch,
  Hub: () => HubScreen,
  Hubs: () => HubsScreen,
  ImagePreview: () => ImagePreview,
  InvitePlayers: () => InvitePlayersScreen,
  InviteToTeam: () => InviteToTeamScreen,
  JoinScreeningStep: () => JoinScreeningStep,
  JoinScreeningSteps: () => JoinScreeningSteps,
  JoinSoloQueue: () => JoinSoloQueue,
  ManualRegistration: () => ManualRegistrationScreen,
  MatchCheckin: () => MatchCheckin,
  MatchHistory: () => MatchHistory,
  MatchOverview: () => MatchOverview,
  Matches: () => Matches,
  Matchroom: () => Matchroom,
  MatchroomTeam: () => MatchroomTeam,
  MyTournaments: () => MyTournaments,
  NestedRegistration: () => NestedRegistrationScreen,
  Messages: () => MessagesScreen,
  Mission: () => MissionScreen,
  Missions: () => MissionsScreen,
  NewChat: () => NewChat,
  NotificationPermissions: () => NotificationPermissions,
  Notifications: () => Notifications,
  Organizer: () => OrganizerScreen,
  PerformanceGraph: () => PerformanceGraph,
  Post: () => PostScreen,
  RoutingScreen: () => RoutingScreen,
  SearchFriends: () => SearchFriendsScreen,
  SeeAllSearchResults: () => SeeAllSearchResults,
  SeeAllStatsByMap: () => SeeAllStatsByMap,
  SelectRegion: () => SelectRegionScreen,
  SelectTeam: () => SelectTeam,
  SetResults: () => SetResults,
  SettingsAbout: () => SettingsAboutScreen,
  SettingsAddress: () => SettingsAddress,
  SettingsBirthday: () => SettingsBirthday,
  SettingsContentPreferences: () => SettingsContentPreferences,
  SettingsCountry: () => SettingsCountry,
  SettingsEmail: () => SettingsEmail,
  SettingsGender: () => SettingsGender,
  SettingsLanguage: () => SettingsLanguage,
  SettingsName: () => SettingsName,
  SettingsNickname: () => SettingsNickname,
  SettingsNotifications: () => SettingsNotifications,
  SettingsSound: () => SettingsSound,
  SettingsTimezone: () => SettingsTimezone,
  // The entry is a navigator instead of a single screen. It is in the table under no condition,
  // and its code stays unloaded until the route is opened, like that of the other entries.
  Storybook: () => StorybookNavigator,
  Team: () => TeamScreen,
  TeamLineup: () => TeamLineup,
  TeamManage: () => TeamManage,
  TeamMembers: () => TeamMembers,
  TeamPlayersSelection: () => TeamPlayersSelection,
  Teams: () => TeamsScreen,
  Turnstile: () => Turnstile,
  // The route is called `User`, although the component is `ProfileScreen`. Renaming the key would
  // change the route for everything that navigates to it, while the component can be renamed
  // freely.
  User: () => ProfileScreen,
  VerifyEmail: () => VerifyEmail,
  WhoToFollow: () => WhoToFollowScreen,
};

/**
 * The root screens of the tabs, which are kept apart because their names come from `TabRootName`
 * and not from `RouteName` without `TabBar`. The functions delay the loading in the same way as
 * above, so a tab's code isn't needed before its component is asked for. The order of the keys is
 * alphabetical and says nothing about the order of the tabs on the screen.
 */
export const TAB_SCREENS: Screens<TabRootName> = {
  Chats: () => Chats,
  // `GameScreen` is only used as the root of this tab: the table above has no entry for it,
  // although `GameStats` and `Games` look similar.
  CurrentGame: () => GameScreen,
  Friends: () => FriendsScreen,
  GameLibrary: () => GameLibraryScreen,
  Home: () => HomeScreen,
  Menu: () => MenuScreen,
};
