/*
 * Reports the user's current product memberships, which the slice uses to replace the stored ones.
 */
import {createAction} from '@reduxjs/toolkit';
import type {ProductMembership} from './types';

export const productMembershipsUpdated = createAction<{
  entities: {subscriptions?: object; productMemberships?: Record<string, ProductMembership>};
  result: string | false;
}>('PRODUCT_MEMBERSHIPS_UPDATED');
