/*
 * Stores product records and the user's memberships, taken from tracker responses and membership
 * events. Products accumulate, while memberships are replaced as a whole.
 */
import {
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {productMembershipsUpdated} from './actions';
import {productMembershipsTracker, productsTracker} from './trackers';
import type {Product, ProductMembership} from './types';

type Memberships = Records<ProductMembership>;

/**
 * Both responses are merged, so products loaded for an organizer stay when memberships arrive
 * later.
 */
export const products = makeReducer<Records<Product>>(makeEmptyObject, {
  [productMembershipsTracker.actionTypes.SUCCESS]: makeMergeEntities('products'),
  [productsTracker.actionTypes.SUCCESS]: makeMergeEntities('products'),
});

/** Replaces all memberships, because responses and events always contain the complete list. */
const replaceMemberships = (
  state: Memberships,
  {payload}: ReturnType<typeof productMembershipsUpdated>,
) => payload.entities.productMemberships ?? state;

/**
 * A payload without `productMemberships` keeps the stored ones, while an empty record clears them.
 */
export const productMemberships = makeReducer<Memberships>(makeEmptyObject, {
  [productMembershipsTracker.actionTypes.SUCCESS]: replaceMemberships,
  [productMembershipsUpdated.type]: replaceMemberships,
});
