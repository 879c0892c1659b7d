import type {MessageHandler, Unbind} from './connection';
import {bind} from './edge';
import {type ChannelEvent, makeChannelIdMaker} from './socketActions';
import {SocketEvents as E} from './socketEvents';

export const channelPrefix = 'private-user';

/** The channel on which the platform tells one user what concerns nobody else. */
export const makeChannelId = makeChannelIdMaker(channelPrefix);

interface User {
  userId?: string;
}

const NOWHERE = '';

/**
 * One event of the channel, as a pair: the channel getter with which socket actions follow it, and
 * the binder for code that listens without the store.
 */
function on<M = unknown>(event: string, channelOfNobody = makeChannelId()) {
  const getter = ({userId}: User): ChannelEvent => ({
    channel: userId ? makeChannelId(userId) : channelOfNobody,
    event,
  });
  const binder = (userId: string, handler: (message: M) => void): Unbind =>
    bind(makeChannelId(userId), event, handler as MessageHandler);
  return [getter, binder] as const;
}

export interface UploadResult {
  /** The id of the uploaded file. */
  id: string;
  status: string;
  error?: {code: string};
}

// Friends and account
export const [getFriendRequestReceived, bindUserFriendRequestReceived] = on(
  E.FRIEND_REQUEST_RECEIVED,
);
export const [getFriendRequestsUpdate, bindUserFriendRequestsUpdate] = on(E.FRIEND_REQUEST_UPDATED);
export const [getFriendshipRequestAccepted, bindUserFriendshipRequestAccepted] = on(
  E.FRIENDSHIP_REQUEST_ACCEPTED,
);
export const [getUserFriendshipChanged] = on(E.USER_FRIENDSHIP_CHANGED);
export const [getUserStatusChanged] = on(E.USER_STATUS_CHANGED);
export const [getUserAccountOperationSuccess, bindUserAccountOperationSuccess] = on(
  E.USER_ACCOUNT_OPERATION_SUCCESS,
);
export const [getUserAccountOperationFailed, bindUserAccountOperationFailed] = on(
  E.USER_ACCOUNT_OPERATION_FAILED,
);
export const [getUserAccountVerificationRequired] = on(E.USER_ACCOUNT_VERIFICATION_REQUIRED);
export const [, bindUserBetaTagAdded] = on<{tag: string}>(E.USER_BETA_TAG_ADDED);

// Matches
export const [getMatchStateUpdated, bindMatchStateUpdate] = on(E.USER_MATCH_STATE_UPDATE);
export const [getUserMatchPrivateUpdated, bindUserMatchPrivateUpdate] = on(
  E.USER_MATCH_PRIVATE_UPDATE,
);
export const [getUserMatchCheckinUpdated, bindUserMatchCheckInUpdate] = on(
  E.USER_MATCH_CHECK_IN_UPDATE,
);
export const [getUserMatchPlayingUpdate, bindUserMatchPlayingUpdate] = on(
  E.USER_MATCH_PLAYING_UPDATE,
);
export const [getUserMatchRescheduled] = on(E.USER_MATCH_RESCHEDULE);
export const [getUserMatchResultProposeEvent, bindMatchManualResultPropose] = on(
  E.USER_MATCH_MANUAL_RESULT_PROPOSE_V2,
);
export const [getUserMatchResultAgreeEvent, bindMatchManualResultAgree] = on(
  E.USER_MATCH_MANUAL_RESULT_AGREE_V2,
);
export const [getUserMatchResultRejectEvent, bindMatchManualResultReject] = on(
  E.USER_MATCH_MANUAL_RESULT_REJECT_V2,
);
export const [getUserAnticheatRequired] = on(E.USER_ANTICHEAT_REQUIRED);
export const [getUserQuickMatchFound] = on(E.USER_QUICK_MATCH_FOUND);
export const [getUserQuickMatchPlacementMissing] = on(E.USER_QUICK_MATCH_PLACEMENT_MISSING);
export const [getUserGlobalRankingUpdate] = on(E.USER_GLOBAL_RANKING_UPDATE);
export const [getUserRoomRolledBack] = on(E.USER_ROOM_ROLLED_BACK);
export const [getUserMatchmakingsUpdate] = on(E.USER_MATCHMAKINGS_UPDATE);
export const [getUserLeaguePlacementUpdate] = on(E.USER_LEAGUE_PLACEMENT_UPDATE);
export const [, bindLobbyPlayerJoined] = on(E.LOBBY_PLAYER_JOINED);
export const [getCaptureVideo] = on(E.CAPTURE_VIDEO);

// Championships and competitions
export const [getChampionshipJoinedEvent] = on(E.USER_CHAMPIONSHIP_JOINED);
export const [getChampionshipLeftEvent] = on(E.USER_CHAMPIONSHIP_LEFT);
export const [getChampionshipSubscriptionUpdatedEvent] = on(
  E.USER_CHAMPIONSHIP_SUBSCRIPTION_UPDATE,
);
export const [getChampionshipJoinQueueJoinedEvent, bindUserChampionshipJoinQueueJoined] = on(
  E.USER_CHAMPIONSHIP_JOIN_QUEUE_JOINED,
);
export const [getChampionshipJoinQueueLeftEvent, bindUserChampionshipJoinQueueLeft] = on(
  E.USER_CHAMPIONSHIP_JOIN_QUEUE_LEFT,
);
export const [
  getChampionshipJoinQueueMatchProposalEvent,
  bindUserChampionshipJoinQueueMatchProposed,
] = on(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_PROPOSED);
export const [
  getChampionshipJoinQueueMatchMemberRepliedEvent,
  bindUserChampionshipJoinQueueMatchMemberReplied,
] = on(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_MEMBER_REPLIED);
export const [
  getChampionshipJoinQueueMatchRepliedEvent,
  bindUserChampionshipJoinQueueMatchReplied,
] = on(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_REPLIED);
export const [getChampionshipInvitedEvent] = on(E.CHAMPIONSHIP_USER_INVITED);
export const [getScreeningProgressUpdatedEvent] = on(E.USER_SCREENING_PROGRESS_UPDATE);
export const [getCompetitionRegistrationUpdatedEvent] = on(E.USER_COMPETITION_REGISTRATION_UPDATED);
export const [getCompetitionRegistrationDeletedEvent] = on(E.USER_COMPETITION_REGISTRATION_DELETED);
export const [getCompetitionRegistrationPlayerRemovedEvent] = on(
  E.USER_COMPETITION_REGISTRATION_PLAYER_REMOVED,
);

// Hubs, queues and leaderboards
export const [getHubUserJoinedEvent] = on(E.USER_HUB_JOINED);
export const [getHubUserLeftEvent] = on(E.USER_HUB_LEFT);
export const [getHubUserInvitedEvent] = on(E.USER_HUB_INVITED);
export const [getUserQueueSubscribed, bindUserQueueSubscribed] = on(E.USER_QUEUE_SUBSCRIBED);
export const [getUserQueueUnsubscribed, bindUserQueueUnsubscribed] = on(E.USER_QUEUE_UNSUBSCRIBED);
export const [userQueueJoinFailed] = on(E.USER_QUEUE_JOIN_FAILED, NOWHERE);
export const [getLeaderboardPointsUpdatedEvent] = on(E.LEADERBOARD_POINTS_UPDATED);
export const [, bindUserLeaderboardPlacementUpdate] = on(E.USER_LEADERBOARD_PLACEMENT_UPDATED);

// Memberships and money
export const [getUserSubscriptionsUpdate, bindUserMembershipsUpdate] = on(
  E.USER_SUBSCRIPTIONS_UPDATE,
);
export const [getUserSubscriptionPaused, bindUserMembershipPaused] = on(E.USER_SUBSCRIPTION_PAUSED);
export const [getUserSubscriptionsGifted] = on(E.USER_SUBSCRIPTIONS_GIFTED);
export const [, bindSubscriptionActionResponse] = on(E.SUBSCRIPTION_ACTION_RESPONSE);
export const [getUserBalanceUpdated] = on(E.USER_BALANCE_UPDATED);
export const [getOrganizerBalanceUpdated] = on(E.ORGANIZER_BALANCE_UPDATED);
export const [getUserPayoutReceived] = on(E.USER_PAYOUT_RECEIVED);
export const [getUserTicketAdded] = on(E.USER_TICKET_ADDED);

// Activity, campaigns and uploads
export const [getUnreadActivityCountUpdated, bindUnreadActivityUpdate] = on(
  E.UNREAD_ACTIVITY_COUNT_UPDATED,
);
export const [, bindUserActivityTakeoverUpdate] = on(E.ACTIVITY_TAKEOVER_UPDATE);
export const [getUserJoinedCampaignEvent] = on(E.USER_JOINED_CAMPAIGN, NOWHERE);
export const [getUserGotDrop] = on(E.USER_GOT_DROP, NOWHERE);
export const [, bindFileUploadResult] = on<{entity: UploadResult}>(E.UPLOAD_RESULT);

export const isUploadResultError = ({status}: Pick<UploadResult, 'status'>): boolean =>
  status === 'error';

/** Some events carry the thing that was left in a field of their entity, others as the entity. */
export const checkLeftType = <K extends string>(entity: {[key in K]?: unknown}, key: K): boolean =>
  Boolean(entity[key]);
