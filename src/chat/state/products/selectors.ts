/*
 * Reads products and the user's memberships from their record slices. `selectMemberProducts` joins
 * the two by product id. A membership whose product is not in the store is skipped, so the result
 * holds no undefined entries.
 */
import {createStableSelector} from '#/core/store/createStableSelector';
import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsKeysSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';

export const selectProductMemberships = makeRecordsSelector('productMemberships');
export const selectProductMembership = makeRecordSelector('productMemberships', 'productId');
export const selectProductMembershipIds = makeRecordsKeysSelector('productMemberships');

export const selectProducts = makeRecordsSelector('products');
export const selectProduct = makeRecordSelector('products', 'productId');

/**
 * The field selectors below find their product through `selectProduct`, so they depend on the same
 * `productId` argument.
 */
const createFieldSelector = makeRecordPropSelector(selectProduct);
export const selectEmoji = createFieldSelector('emojis');
export const selectProductName = createFieldSelector('productName');
export const selectProductNickname = createFieldSelector('productNickname');
export const selectBadge = createFieldSelector('badge');
export const selectEntityId = createFieldSelector('entityId');

/** The products that the user has subscribed to. */
export const selectMemberProducts = createStableSelector(
  [selectProductMembershipIds, selectProducts],
  (ids, products) => ids.flatMap(id => products[id] ?? []),
);
