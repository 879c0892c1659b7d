import type {Membership} from '../memberships/types';

/** Fields that only the service gives a meaning. */
export type UnknownFields = Record<string, unknown>;

export interface EntityRef {
  entityId: string;
  entityType: string;
}

export interface TierRef extends EntityRef {
  tier?: number | string;
}

export interface SlotsBenefit {
  name: string;
  slots: number;
}

export interface Product extends UnknownFields {
  productNickname?: string;
}

export interface Monetization {
  slotsBenefits: SlotsBenefit[];
  promotions: UnknownFields[];
  /** By `makeRecordId`, like the products. */
  badges: Record<string, UnknownFields>;
  memberships: Membership[];
  subscriberCounts: UnknownFields[];
  productsByEntity: Record<string, Product[]>;
}
