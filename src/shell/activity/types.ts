import type {SocialProfile} from '#/feed/data/socialProfiles/types';

/**
 * Something that happened to the user, such as a new follower. `Profile` is a whole profile in
 * responses and the ID of a profile in the store.
 */
export interface Activity<Profile = string> {
  id: string;
  /** Determines which fields `data` contains and what the row shows. */
  type: string;
  version?: number;
  data?: ActivityData | null;
  /** The profile that is notified, usually the user's own profile. */
  recipient: Profile;
  /** What the activity is about, such as a player, a team or a post. */
  reference: Profile;
  /** The profiles that caused the activity, for example by liking a post. */
  interactors: Profile[];
  /** How many similar events this activity combines, such as likes of the same post. */
  count: number;
  status: 'unread' | 'read';
  /** In milliseconds since the Unix epoch. */
  created_at?: number;
}

export interface ActivityResponse extends Omit<Activity<SocialProfile>, 'created_at'> {
  /** The server sends either a number or a string of digits. */
  created_at?: number | string;
}

/** Each type of activity has only some of these fields. */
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

/** The profile whose activities are requested. */
export interface Recipient {
  recipient_id: string;
  recipient_type: string;
}

export interface ActivityListArgs extends Recipient {
  limit: number;
  /**
   * Limits the response to activities before or after a time, e.g. "[lt]1700000000000" for earlier
   * ones.
   */
  offset?: string;
}

/** A profile with the number of its unread activities. */
export interface ActivityRecipientCount extends SocialProfile {
  count: number;
  /** A notice that the app stores but doesn't show. */
  takeover?: object;
}
