export type MembershipEntityType = 'platform' | 'organizer';

/** A subscription of the signed-in user. */
export interface Membership {
  subscriptionId?: string;
  membershipType?: string;
  /** Whom it is to. */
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
  /** Not kept of a pushed one. */
  slots?: number;
  paused?: boolean;
}

export type MembershipsQuery = {entityType?: MembershipEntityType; [filter: string]: unknown};
