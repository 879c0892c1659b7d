/*
 * Combines the reducers of all features into the one reducer of the store, and names the slices
 * that outlive a restart or an expired session. Each action goes to every reducer, and each
 * reducer sees only its own slice. Most keys are the names of the imports, but `comments`,
 * `posts`, `requests` and `revealedPictures` differ from theirs. The chat slices are spread first,
 * so a later key of the same name would replace one of them. The two lists at the end refer to
 * slices by these keys, and each slice in the second list is also in the first.
 */
import {combineReducers} from '@reduxjs/toolkit';
import {emailVerification} from '#/auth/account/emailVerification';
import {owner} from '#/auth/currentUser/owner';
import {auth, tokens} from '#/auth/tokens/slice';
import {chatSlices} from '#/chat/state/chatSlices';
import {internetConnection} from '#/core/device/connectivity';
import {deviceInfo, init} from '#/core/device/init';
import {pollTickCount, resumeCount} from '#/core/device/resumeCount';
import {alerts} from '#/core/feedback/alerts';
import {modals} from '#/core/feedback/modals';
import {toasts} from '#/core/feedback/toasts';
import {featureFlagsNext} from '#/core/flags/slice';
import {allRequestsReducer} from '#/core/legacyRequests/createApiModule';
import {cacheComponents} from '#/core/memory/cacheComponents';
import {currentGame} from '#/core/memory/currentGame';
import {dominantColor} from '#/core/memory/dominantColor';
import {drafts} from '#/core/memory/drafts';
import {recentSearch} from '#/core/memory/recentSearch';
import {searchFilter} from '#/core/memory/searchFilter';
import {time} from '#/core/time/serverTime';
import {embedsReducer as embeds, revealedPicturesReducer} from '#/embeds/data/slice';
import {commentsReducer} from '#/feed/data/commentsSlice';
import {posts_next} from '#/feed/data/postRequests';
import {postsReducer} from '#/feed/data/postsSlice';
import {streams} from '#/feed/data/streams';
import {accountIntegration} from '#/games/data/accounts/slice';
import {games} from '#/games/data/config/slice';
import {publicGameModes} from '#/games/data/modes/slice';
import {profile} from '#/games/data/profile/slice';
import {hubs} from '#/hubs/data/hub/slice';
import {invite} from '#/hubs/data/invitations/legacySlice';
import {invites} from '#/hubs/data/invitations/slice';
import {
  entityLeaderboards,
  leaderboardRankings,
  leaderboardStanding,
} from '#/hubs/data/leaderboards/slices';
import {userLeagues} from '#/hubs/data/leagues/slice';
import {hubMemberships_next} from '#/hubs/data/memberships/slice';
import {organizerSearches} from '#/hubs/data/organizers/search';
import {organizers} from '#/hubs/data/organizers/slice';
import {rules} from '#/hubs/data/rules/slice';
import {spaces} from '#/hubs/data/spaces/slice';
import {userLeaderboardRankings} from '#/hubs/data/userRankings/slice';
import {locale} from '#/l10n/locale';
import {lobbyV4} from '#/matchmaking/data/lobbies/slice';
import {usersForParty} from '#/matchmaking/data/lobbies/usersForParty';
import {matches} from '#/matchmaking/data/match/slice';
import {queues_next} from '#/matchmaking/data/queues/queuesSlice';
import {queueUserSubscriptions} from '#/matchmaking/data/queues/subscriptionsSlice';
import {userQueues} from '#/matchmaking/data/queues/userQueuesSlice';
import {ticketsV2} from '#/matchmaking/data/tickets/slice';
import {userMatches} from '#/matchmaking/data/userMatches/slice';
import {matchDemocracies} from '#/matchmaking/data/votes/slice';
import {campaign} from '#/missions/data/campaign/slice';
import {campaigns} from '#/missions/data/campaigns/slice';
import {memberships_next} from '#/missions/data/memberships/slice';
import {monetization_next} from '#/missions/data/monetization/slice';
import {userMembershipsSummaries} from '#/missions/data/summaries/slice';
import {monetizationTokens} from '#/missions/data/tokens/slice';
import {navigation} from '#/navigation/slice';
import {notificationsPermission} from '#/push/permissionSlice';
import {pushSwitch} from '#/push/switchSlice';
import {activities_next} from '#/shell/activity/activitiesSlice';
import {activityRecipients} from '#/shell/activity/recipientsSlice';
import {socialProfiles_next} from '#/shell/activity/socialProfilesNextSlice';
import {socialProfiles} from '#/shell/activity/socialProfilesSlice';
import {appRate} from '#/shell/rating/slice';
import {gameStatsConfig} from '#/stats/data/config/slice';
import {matchHistory, userMatchHistory} from '#/stats/data/history/slices';
import {matchStats} from '#/stats/data/matchStats/slice';
import {matchHistoryUserStats} from '#/stats/data/userStats/byMatchSlice';
import {userStats} from '#/stats/data/userStats/slice';
import {teamSearches} from '#/teams/data/search';
import {teams_next} from '#/teams/data/slice';
import {championship} from '#/tournaments/data/championship/slice';
import {featuredRecommendations} from '#/tournaments/data/featured/slice';
import {
  awaitedJoinQueues,
  championshipJoinQueue,
  championshipJoinQueueEntries,
  championshipJoinQueueMatches,
} from '#/tournaments/data/joinQueue/slices';
import {
  championshipMemberships,
  championships,
} from '#/tournaments/data/memberships/legacyRequests';
import {championshipMemberships_next} from '#/tournaments/data/memberships/slice';
import {
  championshipRegistration,
  championshipRegistrationProcess,
} from '#/tournaments/data/registration/slices';
import {championshipResults} from '#/tournaments/data/results/slice';
import {championshipGroup, championshipRoundConfiguration} from '#/tournaments/data/rounds/slices';
import {championshipScreeningUserProgress} from '#/tournaments/data/screening/progressSlice';
import {championshipScreeningRequirements} from '#/tournaments/data/screening/requirementsSlice';
import {tournamentSearches} from '#/tournaments/data/search/slice';
import {championshipSubscriptions} from '#/tournaments/data/subscriptions/slice';
import {blocks} from '#/users/data/blocks/slice';
import {followship} from '#/users/data/followship/slice';
import {friendRequests, friendRequestsCount} from '#/users/data/friendRequests/slice';
import {userPresence} from '#/users/data/presence/slice';
import {recommendedFollowships, recommendedFriends} from '#/users/data/recommendations/slice';
import {globalSearchResults, playerSearches} from '#/users/data/search/slices';
import {userSummaries_next, userSummaries_next_v2} from '#/users/data/summaries/slice';
import {users} from '#/users/data/user/slice';
import {session} from './session';

/** All slices of the app's state. Request hooks find slices by key, so don't rename the keys. */
export const rootReducer = combineReducers({
  ...chatSlices,
  accountIntegration,
  activities_next,
  activityRecipients,
  alerts,
  appRate,
  auth,
  awaitedJoinQueues,
  blocks,
  cacheComponents,
  championship,
  championshipGroup,
  championshipJoinQueue,
  championshipJoinQueueEntries,
  championshipJoinQueueMatches,
  championshipMemberships,
  championshipMemberships_next,
  championshipRegistration,
  championshipRegistrationProcess,
  championshipResults,
  championshipRoundConfiguration,
  championshipScreeningRequirements,
  championshipScreeningUserProgress,
  championshipSubscriptions,
  championships,
  comments: commentsReducer,
  currentGame,
  deviceInfo,
  dominantColor,
  drafts,
  emailVerification,
  embeds,
  entityLeaderboards,
  featuredRecommendations,
  featureFlagsNext,
  followship,
  friendRequests,
  friendRequestsCount,
  games,
  gameStatsConfig,
  globalSearchResults,
  hubMemberships_next,
  hubs,
  init,
  resumeCount,
  pollTickCount,
  internetConnection,
  invite,
  invites,
  leaderboardRankings,
  leaderboardStanding,
  lobbyV4,
  locale,
  matchDemocracies,
  matches,
  matchHistory,
  matchHistoryUserStats,
  matchStats,
  memberships_next,
  modals,
  campaign,
  campaigns,
  monetization_next,
  monetizationTokens,
  navigation,
  notificationsPermission,
  pushSwitch,
  organizers,
  organizerSearches,
  owner,
  playerSearches,
  posts: postsReducer,
  posts_next,
  profile,
  publicGameModes,
  queues_next,
  queueUserSubscriptions,
  recentSearch,
  recommendedFollowships,
  recommendedFriends,
  requests: allRequestsReducer,
  rules,
  searchFilter,
  session,
  socialProfiles,
  socialProfiles_next,
  spaces,
  streams,
  teamSearches,
  teams_next,
  ticketsV2,
  time,
  toasts,
  tokens,
  tournamentSearches,
  revealedPictures: revealedPicturesReducer,
  userLeaderboardRankings,
  userLeagues,
  userMatches,
  userMatchHistory,
  userMembershipsSummaries,
  userQueues,
  userPresence,
  users,
  usersForParty,
  userStats,
  userSummaries_next,
  userSummaries_next_v2,
});

/**
 * The type follows from the reducer, so a new slice appears here without further work. If a key is
 * removed or renamed, the two lists below no longer compile as long as they name it.
 * `localMessages` and `messageDraft` are in those lists but not among the keys written out above,
 * because they come from `chatSlices`. Modules that the reducer or its slices depend on should
 * import this type with `import type`, as `ownAccount.ts` and `removeInvalidRecords.ts` do: such
 * an import is gone at run time and can't cause an import cycle.
 */
export type RootState = ReturnType<typeof rootReducer>;

/**
 * These slices are stored on the phone and restored at the next start, possibly by a newer version
 * of the app. Never rename a stored field or change its type, because players would lose what they
 * have typed. This also applies to the fields of records, such as `UnsentPost`. Add an optional
 * field instead, also to `storedSlices.json`, with which a test checks this rule. If a screen would
 * fail without a field, check the field in `removeInvalidRecords.ts`.
 *
 * `owner` must be the last slice, because it is then written last and read first. Otherwise the next
 * user could see the previous user's texts if the app is closed between two writes.
 */
export const PERSISTED_SLICES: readonly (keyof RootState)[] = [
  'appRate',
  'awaitedJoinQueues',
  'cacheComponents',
  'currentGame',
  'dominantColor',
  'drafts',
  'localMessages',
  'messageDraft',
  'notificationsPermission',
  'recentSearch',
  'owner',
];

/**
 * The persisted slices that contain texts by the player or the join queues that the player is in, and
 * `owner`, which says whose data this is. These slices are kept if a session expires, but not after
 * "Logout".
 */
export const USER_CONTENT_SLICES: readonly (keyof RootState)[] = [
  'awaitedJoinQueues',
  'drafts',
  'localMessages',
  'messageDraft',
  'owner',
];
