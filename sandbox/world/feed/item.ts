export interface Who {
  id: string;
  type: 'user' | 'organizer';
}

export interface Reference {
  type: 'embed' | 'image_upload' | 'video';
  url: string;
  is_sensitive_content?: boolean;
}

export interface Writing {
  author: Who;
  body: string;
  mentions?: Who[];
  references?: Reference[];
}

/** A post or a comment. */
export interface Item extends Writing {
  id: string;
  time: number;
  /** Of a comment. */
  parent?: Item;
  /** The oldest first. */
  comments: Item[];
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

export const user = (id: string): Who => ({id, type: 'user'});

export function makeItem(id: string, time: number, writing: Writing, parent?: Item): Item {
  const item: Item = {
    ...writing,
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
