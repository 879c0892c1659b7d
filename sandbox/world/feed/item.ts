export interface ProfileRef {
  id: string;
  type: 'user' | 'organizer';
}

export interface Reference {
  type: 'embed' | 'image_upload' | 'video';
  url: string;
  is_sensitive_content?: boolean;
}

export interface ItemContent {
  author: ProfileRef;
  body: string;
  mentions?: ProfileRef[];
  references?: Reference[];
}

/** A post or a comment. */
export interface FeedItem extends ItemContent {
  id: string;
  time: number;
  /** The post that a comment belongs to. */
  parent?: FeedItem;
  /** The post's comments, oldest first. */
  comments: FeedItem[];
  likes: Set<string>;
  /** The time of each repost by player ID, oldest first. */
  reposts: Map<string, number>;
  views: number;
  /** The number of clicks on each part of the post, such as a link. */
  clicks: Map<string, number>;
  /** The players who have reported the item. It is hidden from them. */
  reporters: Set<string>;
  isPinned?: boolean;
  isHidden?: boolean;
  isSensitive?: boolean;
}

export const toUserRef = (id: string): ProfileRef => ({id, type: 'user'});

export function createItem(
  id: string,
  time: number,
  content: ItemContent,
  parent?: FeedItem,
): FeedItem {
  const item: FeedItem = {
    ...content,
    id,
    time,
    parent,
    comments: [],
    views: 0,
    likes: new Set(),
    reposts: new Map(),
    clicks: new Map(),
    reporters: new Set(),
  };
  parent?.comments.push(item);
  return item;
}
