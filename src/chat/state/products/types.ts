/** A subscription that an organizer sells. It includes a badge and emoji. */
export interface Product {
  productId: string;
  productName?: string;
  /** The prefix of the product's emoji aliases, such as "pro" in ":pro_big_smile:". */
  productNickname?: string;
  /** The file names of the product's emoji. */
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
