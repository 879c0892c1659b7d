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
  /** Of a comment. */
  parent?: FeedItem;
  /** The oldest first. */
  comments: FeedItem[];
  likes: Set<string>;
  /** When each player reposted it, the earliest first. */
  reposts: Map<string, number>;
  views: number;
  /** By what was pressed. */
  clicks: Map<string, number>;
  /** Who has reported it sees it no more. */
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
