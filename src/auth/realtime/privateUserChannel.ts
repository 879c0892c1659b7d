/*
 * Declares the events of a user's private channel as pairs of functions that share one event name.
 * The first function of a pair only computes names, which `createSocketAction` puts into Redux
 * actions. The second binds a handler at once through `./edge`, whose registry binds it again
 * whenever a new connection replaces the old one. Both build the channel name with
 * `makeChannelId`, so they refer to the same channel for the same user. The declarations export
 * one or both functions of a pair.
 */
import type {MessageHandler, Unbind} from './connection';
import {bind} from './edge';
import {type ChannelEvent, makeChannelIdMaker} from './socketActions';
import {SocketEvents as E} from './socketEvents';

/**
 * Starts each name that `makeChannelId` builds, so the user ID `7` gives `private-user-7`. The
 * name must match the channel to which the server sends the events.
 */
export const channelPrefix = 'private-user';

/** Returns the name of a user's private channel. Only that user receives its events. */
export const makeChannelId = makeChannelIdMaker(channelPrefix);

/**
 * `userId` is optional because the names are also computed while nobody is signed in.
 */
interface User {
  userId?: string;
}

/** A channel that never receives events. Some subscriptions use it while nobody is signed in. */
const NO_CHANNEL = '';

/**
 * Defines an event of the private channel, and returns two functions. The first returns the names
 * of the event and its channel, for `createSocketAction`. The second subscribes a handler directly,
 * without Redux actions.
 */
function defineUserEvent<M = unknown>(event: string, signedOutChannel = makeChannelId()) {
  // A missing or empty `userId` selects `signedOutChannel`, which is `private-user-` by default:
  // the prefix, the separator and no ID. The result depends only on `userId`, as
  // `createSocketAction` requires. If the ID changes between subscribing and unsubscribing, the
  // second action names another channel, and `socketMiddleware` doesn't find the first binding.
  const getChannelEvent = ({userId}: User): ChannelEvent => ({
    channel: userId ? makeChannelId(userId) : signedOutChannel,
    event,
  });
  // Doesn't use `signedOutChannel`, so callers need a real user ID. Each call adds a separate
  // binding that `socketMiddleware` doesn't know about, even if the handler is the same. The
  // binding lasts until the caller calls the returned function. The cast is only for the compiler:
  // no code here checks at runtime that a message has the type `M`.
  const bindUserEvent = (userId: string, handler: (message: M) => void): Unbind =>
    bind(makeChannelId(userId), event, handler as MessageHandler);
  // `as const` makes the result a tuple. Without it, the type would be an array of a union, and
  // each destructured function would have the type of either one.
  return [getChannelEvent, bindUserEvent] as const;
}

/**
 * Arrives in the `entity` field of the messages that `bindFileUploadResult` delivers.
 */
export interface UploadResult {
  /** The ID of the uploaded file. The server sent the same ID together with the upload URL. */
  id: string;
  /**
   * `error` is the only value that this module interprets, in `isUploadResultError`. The type
   * allows any other string.
   */
  status: string;
  /**
   * Optional whatever the status is, so check that it exists before reading `code`, even after
   * `isUploadResultError` has returned true.
   */
  error?: {code: string};
}

// Events about friends and the account
export const [getFriendRequestReceived, bindUserFriendRequestReceived] = defineUserEvent(
  E.FRIEND_REQUEST_RECEIVED,
);
export const [getFriendRequestsUpdate, bindUserFriendRequestsUpdate] = defineUserEvent(
  E.FRIEND_REQUEST_UPDATED,
);
export const [getFriendshipRequestAccepted, bindUserFriendshipRequestAccepted] = defineUserEvent(
  E.FRIENDSHIP_REQUEST_ACCEPTED,
);
/**
 * Takes only the first function of the pair, so this module exports no direct binding for the
 * event. To add one, name the second element too.
 */
export const [getUserFriendshipChanged] = defineUserEvent(E.USER_FRIENDSHIP_CHANGED);
export const [getUserStatusChanged] = defineUserEvent(E.USER_STATUS_CHANGED);
export const [getUserAccountOperationSuccess, bindUserAccountOperationSuccess] = defineUserEvent(
  E.USER_ACCOUNT_OPERATION_SUCCESS,
);
export const [getUserAccountOperationFailed, bindUserAccountOperationFailed] = defineUserEvent(
  E.USER_ACCOUNT_OPERATION_FAILED,
);
export const [getUserAccountVerificationRequired] = defineUserEvent(
  E.USER_ACCOUNT_VERIFICATION_REQUIRED,
);
/**
 * The gap before the comma skips the function that computes names, so only the direct binding is
 * exported. The type argument must be written out, because `M` can't be inferred from the event
 * name. Without it, handlers would get an `unknown` message.
 */
export const [, bindUserBetaTagAdded] = defineUserEvent<{tag: string}>(E.USER_BETA_TAG_ADDED);

// Events about matches
export const [getMatchStateUpdated, bindMatchStateUpdate] = defineUserEvent(
  E.USER_MATCH_STATE_UPDATE,
);
export const [getUserMatchPrivateUpdated, bindUserMatchPrivateUpdate] = defineUserEvent(
  E.USER_MATCH_PRIVATE_UPDATE,
);
export const [getUserMatchCheckinUpdated, bindUserMatchCheckInUpdate] = defineUserEvent(
  E.USER_MATCH_CHECK_IN_UPDATE,
);
export const [getUserMatchPlayingUpdate, bindUserMatchPlayingUpdate] = defineUserEvent(
  E.USER_MATCH_PLAYING_UPDATE,
);
export const [getUserMatchRescheduled] = defineUserEvent(E.USER_MATCH_RESCHEDULE);
export const [getUserMatchResultProposeEvent, bindMatchManualResultPropose] = defineUserEvent(
  E.USER_MATCH_MANUAL_RESULT_PROPOSE_V2,
);
export const [getUserMatchResultAgreeEvent, bindMatchManualResultAgree] = defineUserEvent(
  E.USER_MATCH_MANUAL_RESULT_AGREE_V2,
);
export const [getUserMatchResultRejectEvent, bindMatchManualResultReject] = defineUserEvent(
  E.USER_MATCH_MANUAL_RESULT_REJECT_V2,
);
export const [getUserAnticheatRequired] = defineUserEvent(E.USER_ANTICHEAT_REQUIRED);
export const [getUserQuickMatchFound] = defineUserEvent(E.USER_QUICK_MATCH_FOUND);
export const [getUserQuickMatchPlacementMissing] = defineUserEvent(
  E.USER_QUICK_MATCH_PLACEMENT_MISSING,
);
export const [getUserGlobalRankingUpdate] = defineUserEvent(E.USER_GLOBAL_RANKING_UPDATE);
export const [getUserRoomRolledBack] = defineUserEvent(E.USER_ROOM_ROLLED_BACK);
export const [getUserMatchmakingsUpdate] = defineUserEvent(E.USER_MATCHMAKINGS_UPDATE);
export const [getUserLeaguePlacementUpdate] = defineUserEvent(E.USER_LEAGUE_PLACEMENT_UPDATE);
export const [, bindLobbyPlayerJoined] = defineUserEvent(E.LOBBY_PLAYER_JOINED);
export const [getCaptureVideo] = defineUserEvent(E.CAPTURE_VIDEO);

// Events about championships and competitions
export const [getChampionshipJoinedEvent] = defineUserEvent(E.USER_CHAMPIONSHIP_JOINED);
export const [getChampionshipLeftEvent] = defineUserEvent(E.USER_CHAMPIONSHIP_LEFT);
export const [getChampionshipSubscriptionUpdatedEvent] = defineUserEvent(
  E.USER_CHAMPIONSHIP_SUBSCRIPTION_UPDATE,
);
export const [getChampionshipJoinQueueJoinedEvent, bindUserChampionshipJoinQueueJoined] =
  defineUserEvent(E.USER_CHAMPIONSHIP_JOIN_QUEUE_JOINED);
export const [getChampionshipJoinQueueLeftEvent, bindUserChampionshipJoinQueueLeft] =
  defineUserEvent(E.USER_CHAMPIONSHIP_JOIN_QUEUE_LEFT);
export const [
  getChampionshipJoinQueueMatchProposalEvent,
  bindUserChampionshipJoinQueueMatchProposed,
] = defineUserEvent(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_PROPOSED);
export const [
  getChampionshipJoinQueueMatchMemberRepliedEvent,
  bindUserChampionshipJoinQueueMatchMemberReplied,
] = defineUserEvent(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_MEMBER_REPLIED);
export const [
  getChampionshipJoinQueueMatchRepliedEvent,
  bindUserChampionshipJoinQueueMatchReplied,
] = defineUserEvent(E.USER_CHAMPIONSHIP_JOIN_QUEUE_MATCH_REPLIED);
export const [getChampionshipInvitedEvent] = defineUserEvent(E.CHAMPIONSHIP_USER_INVITED);
export const [getScreeningProgressUpdatedEvent] = defineUserEvent(E.USER_SCREENING_PROGRESS_UPDATE);
export const [getCompetitionRegistrationUpdatedEvent] = defineUserEvent(
  E.USER_COMPETITION_REGISTRATION_UPDATED,
);
export const [getCompetitionRegistrationDeletedEvent] = defineUserEvent(
  E.USER_COMPETITION_REGISTRATION_DELETED,
);
export const [getCompetitionRegistrationPlayerRemovedEvent] = defineUserEvent(
  E.USER_COMPETITION_REGISTRATION_PLAYER_REMOVED,
);

// Events about hubs, queues and leaderboards
export const [getHubUserJoinedEvent] = defineUserEvent(E.USER_HUB_JOINED);
/**
 * For example, `getHubUserLeftEvent({userId: '7'})` returns the channel `private-user-7` and the
 * event `hub_left`. `createSocketAction` copies both into `meta.socket`, from which
 * `socketMiddleware` builds the key `private-user-7/hub_left`.
 */
export const [getHubUserLeftEvent] = defineUserEvent(E.USER_HUB_LEFT);
export const [getHubUserInvitedEvent] = defineUserEvent(E.USER_HUB_INVITED);
/**
 * A subscription through actions and a direct binding of the same event are independent. Ending
 * one leaves the other active.
 */
export const [getUserQueueSubscribed, bindUserQueueSubscribed] = defineUserEvent(
  E.USER_QUEUE_SUBSCRIBED,
);
export const [getUserQueueUnsubscribed, bindUserQueueUnsubscribed] = defineUserEvent(
  E.USER_QUEUE_UNSUBSCRIBED,
);
/**
 * Passes `NO_CHANNEL`, so without a user this doesn't fall back on `private-user-` as most events
 * here do. This affects only the computed names, not the direct binding.
 */
export const [userQueueJoinFailed] = defineUserEvent(E.USER_QUEUE_JOIN_FAILED, NO_CHANNEL);
export const [getLeaderboardPointsUpdatedEvent] = defineUserEvent(E.LEADERBOARD_POINTS_UPDATED);
export const [, bindUserLeaderboardPlacementUpdate] = defineUserEvent(
  E.USER_LEADERBOARD_PLACEMENT_UPDATED,
);

// Events about memberships and payments
export const [getUserSubscriptionsUpdate, bindUserMembershipsUpdate] = defineUserEvent(
  E.USER_SUBSCRIPTIONS_UPDATE,
);
export const [getUserSubscriptionPaused, bindUserMembershipPaused] = defineUserEvent(
  E.USER_SUBSCRIPTION_PAUSED,
);
export const [getUserSubscriptionsGifted] = defineUserEvent(E.USER_SUBSCRIPTIONS_GIFTED);
export const [, bindSubscriptionActionResponse] = defineUserEvent(E.SUBSCRIPTION_ACTION_RESPONSE);
export const [getUserBalanceUpdated] = defineUserEvent(E.USER_BALANCE_UPDATED);
export const [getOrganizerBalanceUpdated] = defineUserEvent(E.ORGANIZER_BALANCE_UPDATED);
export const [getUserPayoutReceived] = defineUserEvent(E.USER_PAYOUT_RECEIVED);
export const [getUserTicketAdded] = defineUserEvent(E.USER_TICKET_ADDED);

// Events about the activity feed, campaigns and uploads
export const [getUnreadActivityCountUpdated, bindUnreadActivityUpdate] = defineUserEvent(
  E.UNREAD_ACTIVITY_COUNT_UPDATED,
);
export const [, bindUserActivityTakeoverUpdate] = defineUserEvent(E.ACTIVITY_TAKEOVER_UPDATE);
export const [getUserJoinedCampaignEvent] = defineUserEvent(E.USER_JOINED_CAMPAIGN, NO_CHANNEL);
export const [getUserGotDrop] = defineUserEvent(E.USER_GOT_DROP, NO_CHANNEL);
/**
 * The result is wrapped, so handlers read `message.entity.status`, not `message.status`.
 */
export const [, bindFileUploadResult] = defineUserEvent<{entity: UploadResult}>(E.UPLOAD_RESULT);

/**
 * Needs only `status`, so it also accepts partial results. The comparison is exact, and any status
 * other than `error` returns false, including one that is still unknown to the app.
 */
export const isUploadResultError = ({status}: Pick<UploadResult, 'status'>): boolean =>
  status === 'error';

/**
 * In some events, the entity is the record itself. In others, the record is in a field of the
 * entity, and `key` is the name of that field. Returns whether the entity has that field.
 */
export const checkLeftType = <K extends string>(entity: {[key in K]?: unknown}, key: K): boolean =>
  Boolean(entity[key]);
