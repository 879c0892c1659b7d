/** What an organizer sells: a subscription with a badge and emoji of its own. */
export interface Product {
  productId: string;
  productName?: string;
  /** The short name with which the aliases of its emoji begin. */
  productNickname?: string;
  /** File names. */
  emojis?: string[] | null;
  entityId?: string;
  badge?: string;
  active?: boolean;
}

export interface ProductMembership {
  productId: string;
  entityId?: string;
  membershipType?: string;
}

export interface Organizer {
  entityId: string;
  entityName?: string;
  entityAvatar?: string;
  entityType?: string;
  productIds: string[];
}
