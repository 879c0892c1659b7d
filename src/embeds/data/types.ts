/** What lies behind a link, as the metadata service tells it. Any field may be missing. */
export interface EmbedRecord {
  url?: string;
  title?: string;
  description?: string;
  /** The main picture; of a video its thumbnail. */
  image?: string;
  preview_image?: string;
  /** The provider's. */
  icon?: string;
  provider_name?: string;
  /** Where a video can be played inside another page. */
  mobile_url?: string;
  html_is_video?: boolean;
  __html?: string;
  /** Of the linked file, when the link is one. */
  bytes?: number;
  /** The link points at a competition of the platform itself. */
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
  /** In seconds, as `created_at`. */
  start_date?: number;
}

interface VideoData {
  url?: string | null;
  url_embed?: string;
  preview_image?: string;
  /** "zelvan" for the platform's own videos. */
  platform?: string;
  created_at?: number;
  number_of_views?: number;
  competition?: Party | null;
  /** Who made it. */
  entity?: Party | null;
}

interface Party {
  id?: string;
  name?: string;
  type?: string;
}

export type EmbedData = NonNullable<EmbedRecord['data']>;
