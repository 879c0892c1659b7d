import type {SocialProfile} from '#/feed/data/socialProfiles/types';

/** Something that happened to the user, as stored: profiles are named by their record ids. */
export interface Activity<Profile = string> {
  id: string;
  /** What happened; decides how the rest is to be read. */
  type: string;
  version?: number;
  data?: ActivityData | null;
  /** In whose feed it stands. */
  recipient: Profile;
  /** What it is about: a player, a team, a post and so on. */
  reference: Profile;
  /** Who did it. The first one is shown. */
  interactors: Profile[];
  /** How many such things it stands for. */
  count: number;
  status: 'unread' | 'read';
  /** Epoch milliseconds. */
  created_at?: number;
}

export interface ActivityResponse extends Omit<Activity<SocialProfile>, 'created_at'> {
  /** Sent as a number or as the text of one. */
  created_at?: number | string;
}

/** The fields that single types of activities have. */
export interface ActivityData {
  action?: string;
  affected_user?: string;
  amount?: number;
  championshipAvatar?: string;
  championshipName?: string;
  championship_avatar?: string;
  championship_name?: string;
  competition_name?: string;
  created_by?: string;
  division?: string;
  drop_image_url?: string;
  drop_quantity?: number;
  drop_type?: string;
  game?: string;
  gameMode?: string;
  is_platform_account_linked?: boolean;
  item_image_url?: string;
  item_name?: string;
  matchmaking_name?: string;
  mission_name?: string;
  mission_notification_image?: string;
  nonComplyingUsers?: string[] | null;
  order_type?: string;
  organizer_name?: string;
  post_id?: string;
  profile_id?: string;
  profile_type?: string;
  rating_delta?: number;
  reason?: string;
  reason_type?: string;
  reward_image?: string;
  reward_image_url?: string;
  reward_points_amount?: number;
  reward_type?: string;
  season?: number;
  season_number?: number;
  tag?: string;
  tournament_name?: string;
  type?: string;
}

/** Whose activities are meant. */
export interface Recipient {
  recipient_id: string;
  recipient_type: string;
}

export interface ActivityListArgs extends Recipient {
  limit: number;
  /** "[lt]" or "[gt]" and a time: what happened before or after it. */
  offset?: string;
}

/** How much of somebody's feed is unread. */
export interface ActivityRecipientCount extends SocialProfile {
  count: number;
  takeover?: object;
}
