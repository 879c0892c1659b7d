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

const field = makeRecordPropSelector(selectProduct);
export const selectEmoji = field('emojis');
export const selectProductName = field('productName');
export const selectProductNickname = field('productNickname');
export const selectBadge = field('badge');
export const selectEntityId = field('entityId');

/** The products that the user has subscribed to. */
export const selectMemberProducts = createStableSelector(
  [selectProductMembershipIds, selectProducts],
  (ids, products) => ids.flatMap(id => products[id] ?? []),
);
