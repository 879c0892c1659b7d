import type {SocialProfile} from '#/feed/data/socialProfiles/types';

export type ProfileRef = Pick<SocialProfile, 'id' | 'type'>;
export type ItemType = 'post' | 'comment';
export type EngagementName = 'like' | 'repost' | 'comment' | 'view';

/** An attachment. The `type` is "embed", "image_upload" or "video". */
export interface Reference {
  type: string;
  url?: string;
  is_sensitive_content?: boolean;
}

/**
 * The fields of a post or comment that are the same in every feed. `Profile` is a profile's ID in
 * stored posts, and a whole profile in responses.
 */
export interface PostRecord<Profile = string> {
  id: string;
  /** The profile in whose feed the post was published. */
  profile?: Profile;
  creator?: Profile;
  mentions?: Profile[] | null;
  body?: string;
  created_at?: number;
  references?: Reference[] | null;
  engagements?: Partial<Record<EngagementName, {count?: number; engaged?: boolean}>> | null;
  hidden_child_count?: number;
  status?: string;
  objectionable?: boolean;
}

/**
 * The fields of a post that depend on the feed. Comments have these fields, too. They are in no
 * feed, so the ID of their post serves as the feed ID.
 */
export interface PostInteraction<Profile = string> {
  type?: string;
  last_interacted_at?: number;
  /**
   * Reposts and comments by other players. The first entry is the reason why the feed has this
   * post.
   */
  socials?: Record<
    string,
    {name?: string; count?: number; entities?: Profile[] | null} | null
  > | null;
  pinned?: boolean;
  admin?: unknown;
}

export type PostResponse = PostRecord<SocialProfile> & PostInteraction<SocialProfile>;

export interface PostsResponse {
  results?: PostResponse[] | null;
  limit?: number;
  offset?: number | string;
  total_count?: number;
}

export interface NormalizedPosts<Result = string[]> {
  result: Result;
  entities: {
    posts?: Record<string, {post: PostRecord; interaction: PostInteraction}> | null;
    profiles?: Record<string, SocialProfile> | null;
  };
}

/** The user's rights for one of their profiles, such as an organizer. */
export interface ProfileCapabilities {
  can_comment?: boolean;
  can_like?: boolean;
  can_post?: boolean;
  can_repost?: boolean;
  can_stats?: boolean;
  is_blacklisted?: boolean;
}

export interface OwnProfilesResponse {
  results?: (SocialProfile & ProfileCapabilities)[] | null;
  zelvan_admin?: boolean;
}

export interface RepostersResponse {
  results?: (ProfileRef & {reposted?: boolean})[] | null;
}

export type PostStats = Record<
  string,
  {count: number; targets?: {name: string; count: number}[] | null} | null
>;

export interface PageQuery {
  limit?: number;
  /**
   * The number of items to skip, or a timestamp to start from. Timestamps have the prefix "[lt]" to
   * load older items, or "[gt]" to load newer ones.
   */
  offset?: number | string;
  sort?: 'ASC' | 'DESC';
}
export type PostsQuery = PageQuery & {profile_id?: string; profile_type?: string};
export type CommentsQuery = PageQuery & {postId: string};

export interface PostContent {
  body: string;
  mentions: (ProfileRef & {nickname: string})[];
  references: ({type: 'embed'; embed: true; url: string} | {type: 'upload'; id: string})[];
}
export type NewPost = PostContent & {type: 'post'; profile: ProfileRef};
/** A comment to be created. The `id` is the ID of its post. */
export type NewComment = PostContent & {
  type: 'comment';
  id: string;
  creator: ProfileRef;
  reply: false;
};

export interface CommentRef {
  postId: string;
  commentId: string;
}

export interface Repost {
  postId: string;
  repostProfile: ProfileRef;
}

export interface Engagement {
  entity: {id: string; type: ItemType};
  action: {type: string};
}

export const REPORT_CODES_MAP = {
  notInterested: 'not_interested',
  spam: 'spam',
  abusive: 'abusive',
} as const;

export interface Report {
  entityId: string;
  entityType: ItemType;
  /** The ID of the post to which a reported comment belongs. */
  postId?: string;
  reason: (typeof REPORT_CODES_MAP)[keyof typeof REPORT_CODES_MAP];
}

/** A post in a feed, or a comment. For a comment, `feedId` is the ID of its post. */
export interface PostInFeed {
  id: string;
  feedId: string;
}
