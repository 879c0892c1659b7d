export type MembershipEntityType = 'platform' | 'organizer';

/** A subscription of the signed-in user. */
export interface Membership {
  subscriptionId?: string;
  membershipType?: string;
  /** Whom the user supports with this subscription: an organizer, or the platform itself. */
  entityDetails?: {
    entityId?: {id: string; type: MembershipEntityType} | null;
    entityName?: string;
  } | null;
  productSummary?: {
    productName?: string;
    productNickname?: string;
    productNumber?: {productId: string} | null;
  } | null;
  userId?: string;
  /** Missing if the membership was received in an event instead of a response. */
  slots?: number;
  paused?: boolean;
}

export type MembershipsQuery = {entityType?: MembershipEntityType; [filter: string]: unknown};
