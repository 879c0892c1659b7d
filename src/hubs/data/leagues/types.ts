export const DivisionType = {
  Bronze: 'bronze',
  Diamond: 'diamond',
  Gold: 'gold',
  Master: 'master',
  Silver: 'silver',
  Special1: 'special_1',
  Special2: 'special_2',
  Special3: 'special_3',
  Special4: 'special_4',
  Special5: 'special_5',
} as const;
export type DivisionType = (typeof DivisionType)[keyof typeof DivisionType];

export const PromotionRewardStatus = {
  Received: 'received',
  Available: 'available',
  Expired: 'expired',
  Upgrade: 'upgrade',
  Unclaimable: 'unclaimable',
} as const;
export type PromotionRewardStatus =
  (typeof PromotionRewardStatus)[keyof typeof PromotionRewardStatus];

export const DivisionConfigType = {Nested: 'nested', Classic: 'classic'} as const;
export type DivisionConfigType = (typeof DivisionConfigType)[keyof typeof DivisionConfigType];

/** Where a player stands in the league of one game and region. */
export interface UserLeague {
  game: string;
  region?: string;
  placement?: {
    divisionType?: DivisionType;
    divisionName?: string;
    tierName?: string;
    divisionAssets?: {image?: string} | null;
  } | null;
}
