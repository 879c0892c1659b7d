/**
 * Defines the values and the shape of league data. Each constant object is paired with a type of
 * the same name, which is the union of its values, so a value added to the object also widens the
 * type.
 */
export const DivisionType = {
  Bronze: 'bronze',
  Diamond: 'diamond',
  Gold: 'gold',
  Master: 'master',
  Silver: 'silver',
  Unremarkable: 'unremarkable',
  NotablyDangerous: 'notably_dangerous',
  FaceMelting: 'face_melting',
  ServerClearing: 'server_clearing',
  TarvosOwn: 'tarvos_own',
  /** Another name for the division `TarvosOwn`. */
  HalesOwn: 'hales_own',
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

/** A player's rank in the league of one game and region. */
export interface UserLeague {
  game: string;
  /**
   * Leagues without a region are grouped under an empty key by the selectors.
   */
  region?: string;
  /**
   * Can be missing or null, so read its fields with optional chaining.
   */
  placement?: {
    divisionType?: DivisionType;
    divisionName?: string;
    tierName?: string;
    divisionAssets?: {image?: string} | null;
  } | null;
}
