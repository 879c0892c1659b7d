/*
 * Stores the player's tokens by `tokenId`. `getMyTokens` supplies the list, and `userTicketAdded`
 * events then add to single tokens. Redeeming a coupon changes no token here and only records an
 * error if it fails.
 */
import {getOwn} from '#/core/records';
import {storeList} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  setRequestError,
  storeEntity,
} from '#/core/requests/createDomain';
import {isApiError} from '#/core/rest/errors';
import {userTicketAdded} from './events';
import {getMyTokens, redeemCoupon} from './requests';
import type {MonetizationToken} from './types';

function getCouponError(error: unknown): unknown {
  if (!isApiError(error)) return error;
  const body = error.response?.data as
    | {payload?: {errorType?: string}; message?: string}
    | undefined;
  // The error type wins over the message. `||` also skips empty strings, and the original error
  // remains as the last resort.
  return body?.payload?.errorType || body?.message || error;
}

/**
 * Other fields of the event win, but quantities are summed: 2 stored and 3 added give 5. A missing
 * quantity counts as 0.
 */
const addQuantities = (
  storedToken: MonetizationToken,
  added: MonetizationToken,
): MonetizationToken => ({
  ...storedToken,
  ...added,
  quantity: (storedToken.quantity ?? 0) + (added.quantity ?? 0),
  totalQuantity: (storedToken.totalQuantity ?? 0) + (added.totalQuantity ?? 0),
});

export const monetizationTokens = createDomain(
  'monetizationTokens',
  createEntitiesState<MonetizationToken>(),
)
  .addRequest(getMyTokens, {success: storeList('tokenId')})
  .addRequest(redeemCoupon, {
    success: false,
    failure: (state, action) => setRequestError(state, action, getCouponError(action.payload)),
  })
  .addSocket<{entity?: MonetizationToken}>(
    userTicketAdded.dataActionType,
    (state, {payload: {entity}}) => {
      if (!entity) return;
      const storedToken = getOwn(state.entities, entity.tokenId);
      storeEntity(state, entity.tokenId, storedToken ? addQuantities(storedToken, entity) : entity);
    },
  );
