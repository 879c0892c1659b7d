// The reducers of these trackers aren't in the store, because nothing reads the requests' status.

import type {WithUserId} from '../ids';
import {makeRequester} from '../requests/makeRequester';
import type {ChatThunk} from '../services';
import * as api from './api';

export const productsTracker = makeRequester<{entityId: string}, 'entityId', api.Products>({
  actionId: 'FETCH_PRODUCTS',
  recordKey: 'entityId',
  stateKey: 'productsRequests',
  method: ({entityId}) => api.getProducts(entityId, 'organizer'),
});

export const productMembershipsTracker = makeRequester<
  WithUserId,
  'userId',
  {entities: api.Memberships}
>({
  actionId: 'FETCH_PRODUCT_MEMBERSHIPS',
  recordKey: 'userId',
  stateKey: 'productMembershipsRequests',
  method: ({userId}) => api.getProductMemberships(userId),
});

/** Loads the products of an organizer. Resolves to true if the request succeeded. */
export const getProducts =
  (entityId: string): ChatThunk<Promise<boolean>> =>
  async dispatch =>
    productsTracker.actions.success.match(
      await dispatch(productsTracker.requestMethod({entityId})),
    );

export const getProductMemberships = productMembershipsTracker.requestMethod;
