/** Tickets of one kind that a player holds. */
export interface MonetizationToken {
  tokenId: string;
  quantity?: number;
  totalQuantity?: number;
}
