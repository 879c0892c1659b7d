/*
 * Turns the data of a notification into the screen to open for it. The notification's category
 * selects a getter from one lookup table, and the getter takes the IDs it needs from the data and
 * builds the target with its params. The type guard narrows an arbitrary string to a category that
 * the table has, so it belongs before the lookup. The getters only compute a result and navigate
 * nowhere themselves.
 */
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import type {ScreenTarget} from '#/navigation/openScreenFromOutside';
import type {NotificationData} from '#/push/notification';

type ScreenTargetGetter = (data: NotificationData) => ScreenTarget | undefined;

/**
 * The check is for truthiness, so an empty `match_id` counts as missing. With `match_id: 'm1'`,
 * the result is `Matchroom` inside `MatchroomModal` with `{matchId: 'm1'}`.
 */
const getMatchroomTarget: ScreenTargetGetter = ({match_id}) =>
  match_id
    ? {parentNavigator: 'MatchroomModal', screen: 'Matchroom', params: {matchId: match_id}}
    : undefined;

/**
 * The user's ID doubles as the channel ID, so no channel has to be looked up first.
 */
const getMessagesTarget: ScreenTargetGetter = ({user_id}) =>
  user_id
    ? {
        screen: 'Messages',
        params: {channelId: user_id, channelType: ChannelTypes.USER, secondaryId: null},
      }
    : undefined;

/**
 * The ID wins over the nickname: if both are present, the params are `{id}` alone.
 */
const getUserTarget: ScreenTargetGetter = ({user_id, nickname}) =>
  user_id || nickname ? {screen: 'User', params: user_id ? {id: user_id} : {nickname}} : undefined;

const getTeamTarget: ScreenTargetGetter = ({team_id}) =>
  team_id ? {screen: 'Team', params: {id: team_id}} : undefined;

const getChampionshipTarget: ScreenTargetGetter = ({championshipId}) =>
  championshipId ? {screen: 'Championship', params: {id: championshipId}} : undefined;

/**
 * Functions that return the screen to open for a notification, by type of notification. Each
 * function returns undefined if the notification lacks a required ID.
 */
export const NOTIFICATION_TARGETS = {
  match_checkin: getMatchroomTarget,
  user_message_sent: getMessagesTarget,
  championship_time_to_play: getMatchroomTarget,
  championship_match_notification: getMatchroomTarget,
  championship_checkin_notification: getChampionshipTarget,
  championship_starting_soon_notification: getChampionshipTarget,
  user_friendship_request: getUserTarget,
  user_friendship_accepted: getUserTarget,
  temporary_team_promoted: getTeamTarget,
  user_team_invite: getTeamTarget,
  championship_screening_completion_required: getChampionshipTarget,
  championship_subscription_join_requirements_missing_reminder: getChampionshipTarget,
  championship_subscription_removed_unmet_join_requirements: getChampionshipTarget,
  championship_join_requirements_updated: getChampionshipTarget,
  championship_subscription_complete_join_requirements: getChampionshipTarget,
  championship_notification_match_won_next_match_asap: getChampionshipTarget,
  championship_notification_match_lost_next_match_asap: getChampionshipTarget,
  championship_notification_match_bye_next_match_asap: getChampionshipTarget,
  championship_notification_match_won_next_match_scheduled: getChampionshipTarget,
  championship_notification_match_lost_next_match_scheduled: getChampionshipTarget,
  championship_notification_match_bye_next_match_scheduled: getChampionshipTarget,
  championship_notification_championship_won: getChampionshipTarget,
} as const satisfies Record<string, ScreenTargetGetter>;

/**
 * Follows the table's keys, which `satisfies` keeps literal where a `Record` annotation would
 * widen them to `string`.
 */
export type NotificationCategory = keyof typeof NOTIFICATION_TARGETS;

/**
 * Looks at own keys only. The `in` operator would also accept inherited names such as `toString`.
 */
export const isNotificationCategory = (category: string): category is NotificationCategory =>
  Object.hasOwn(NOTIFICATION_TARGETS, category);
