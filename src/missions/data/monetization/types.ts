import type {Membership} from '../memberships/types';

/** Fields that the app passes on without using them itself. */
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
  /** The keys are created by `makeRecordId`, like those of `productsByEntity`. */
  badges: Record<string, UnknownFields>;
  memberships: Membership[];
  subscriberCounts: UnknownFields[];
  productsByEntity: Record<string, Product[]>;
}
