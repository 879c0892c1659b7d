/** The status of an order in the shop. */
export const OrderStatus = {
  ActionRequired: 'action_required',
  Pending: 'pending',
  Refunded: 'refunded',
  Shipped: 'shipped',
  Deleted: 'deleted',
  AwaitingUserInput: 'awaiting_user_input',
  Completed: 'completed',
  Created: 'created',
} as const;
/**
 * Shares its name with the object, so one import serves as value and type. Being a union of the
 * values, it accepts a plain 'pending' too.
 */
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];

/**
 * Without `as const`, the values would widen to `string`, and so would the type derived from them.
 */
export const OrderType = {
  ChangeNickname: 'change_nickname',
  SteamMarketAuto: 'steam_market_auto',
  SteamMarketManual: 'steam_market_manual',
  InGameTrade: 'in_game_trade',
  Code: 'code',
  DeliveryClothes: 'delivery_clothes',
  DeliveryOther: 'delivery_other',
  GameExternalCall: 'game_external_call',
  ExternalCode: 'external_code',
} as const;
export type OrderType = (typeof OrderType)[keyof typeof OrderType];
