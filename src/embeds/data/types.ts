/** The metadata of a link. Any field can be missing. */
export interface EmbedRecord {
  url?: string;
  title?: string;
  description?: string;
  /** The main image, or the thumbnail of a video. */
  image?: string;
  preview_image?: string;
  /** The icon of the linked website. */
  icon?: string;
  provider_name?: string;
  /** The URL of a video player that can be embedded in another page. */
  mobile_url?: string;
  html_is_video?: boolean;
  __html?: string;
  /** The size of the linked file, if the link leads to a file instead of a page. */
  bytes?: number;
  /** Whether the link leads to a hub or tournament of the platform. */
  internal?: boolean;
  data?: (CompetitionData & VideoData) | null;
}

interface CompetitionData {
  id?: string;
  data_type?: string;
  name?: string;
  avatar?: string;
  cover_image?: string;
  game?: string;
  organizer_id?: string;
  organizer_name?: string;
  partner?: boolean;
  region?: string;
  prize_zelvan_point_total?: number;
  current_player_joined?: number;
  slot?: number;
  /** A Unix timestamp in seconds, like `created_at`. */
  start_date?: number;
}

interface VideoData {
  url?: string | null;
  url_embed?: string;
  preview_image?: string;
  /** "zelvan" for videos that the platform hosts itself. */
  platform?: string;
  created_at?: number;
  number_of_views?: number;
  competition?: Party | null;
  /** The player or tournament that published the video. */
  entity?: Party | null;
}

interface Party {
  id?: string;
  name?: string;
  type?: string;
}

export type EmbedData = NonNullable<EmbedRecord['data']>;
