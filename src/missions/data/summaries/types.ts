/** A short description of a membership. Unlike `Membership`, it is available for every user. */
export interface MembershipSummary {
  userId?: string;
  entityId?: string;
  entityType?: string;
  entityName?: string;
  /** Unique among the summaries of one user. */
  productId?: string;
  productName?: string;
  productNickname?: string;
  membershipType?: string;
  slots?: number;
  /** Whether and when the user can change their nickname. Events don't contain this field. */
  nicknameChange?: {
    eligible?: boolean;
    lastTimeRedeemed?: string;
    nextAvailableDate?: string;
  } | null;
}

export interface WithUserId {
  userId: string;
}
