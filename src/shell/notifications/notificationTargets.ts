import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import type {ScreenTarget} from '#/navigation/openScreen';
import type {NotificationData} from '#/push/notification';

type ToTarget = (data: NotificationData) => ScreenTarget | undefined;

const toMatchroom: ToTarget = ({match_id}) =>
  match_id
    ? {within: 'MatchroomModal', screen: 'Matchroom', params: {matchId: match_id}}
    : undefined;

const toMessages: ToTarget = ({user_id}) =>
  user_id
    ? {
        screen: 'Messages',
        params: {channelId: user_id, channelType: ChannelTypes.USER, secondaryId: null},
      }
    : undefined;

const toUser: ToTarget = ({user_id, nickname}) =>
  user_id || nickname ? {screen: 'User', params: user_id ? {id: user_id} : {nickname}} : undefined;

const toTeam: ToTarget = ({team_id}) =>
  team_id ? {screen: 'Team', params: {id: team_id}} : undefined;

const toChampionship: ToTarget = ({championshipId}) =>
  championshipId ? {screen: 'Championship', params: {id: championshipId}} : undefined;

/** What each category of notification opens; nothing when it lacks the id of that. */
export const NOTIFICATION_TARGETS = {
  match_checkin: toMatchroom,
  user_message_sent: toMessages,
  championship_time_to_play: toMatchroom,
  championship_match_notification: toMatchroom,
  championship_checkin_notification: toChampionship,
  championship_starting_soon_notification: toChampionship,
  user_friendship_request: toUser,
  user_friendship_accepted: toUser,
  temporary_team_promoted: toTeam,
  user_team_invite: toTeam,
  championship_screening_completion_required: toChampionship,
  championship_subscription_join_requirements_missing_reminder: toChampionship,
  championship_subscription_removed_unmet_join_requirements: toChampionship,
  championship_join_requirements_updated: toChampionship,
  championship_subscription_complete_join_requirements: toChampionship,
  championship_notification_match_won_next_match_asap: toChampionship,
  championship_notification_match_lost_next_match_asap: toChampionship,
  championship_notification_match_bye_next_match_asap: toChampionship,
  championship_notification_match_won_next_match_scheduled: toChampionship,
  championship_notification_match_lost_next_match_scheduled: toChampionship,
  championship_notification_match_bye_next_match_scheduled: toChampionship,
  championship_notification_championship_won: toChampionship,
} as const satisfies Record<string, ToTarget>;

export type NotificationCategory = keyof typeof NOTIFICATION_TARGETS;

export const isNotificationCategory = (category: string): category is NotificationCategory =>
  Object.hasOwn(NOTIFICATION_TARGETS, category);
