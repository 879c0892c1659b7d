/** The short form of a membership, of any user. */
export interface MembershipSummary {
  userId?: string;
  entityId?: string;
  entityType?: string;
  entityName?: string;
  /** Tells one user's summaries apart. */
  productId?: string;
  productName?: string;
  productNickname?: string;
  membershipType?: string;
  slots?: number;
  /** Only the service's own summaries know it. */
  nicknameChange?: {
    eligible?: boolean;
    lastTimeRedeemed?: string;
    nextAvailableDate?: string;
  } | null;
}

export interface WithUserId {
  userId: string;
}
