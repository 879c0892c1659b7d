/** The tickets of one kind that a player owns. */
export interface MonetizationToken {
  tokenId: string;
  quantity?: number;
  totalQuantity?: number;
}
