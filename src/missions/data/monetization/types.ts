import type {Membership} from '../memberships/types';

/** Fields that only the service gives a meaning. */
export type Fields = Record<string, unknown>;

export interface OfEntity {
  entityId: string;
  entityType: string;
}

export interface OfTier extends OfEntity {
  tier?: number | string;
}

export interface SlotsBenefit {
  name: string;
  slots: number;
}

export interface Product extends Fields {
  productNickname?: string;
}

export interface Monetization {
  slotsBenefits: SlotsBenefit[];
  promotions: Fields[];
  /** By `makeRecordId`, like the products. */
  badges: Record<string, Fields>;
  memberships: Membership[];
  subscriberCounts: Fields[];
  productsByEntity: Record<string, Product[]>;
}
