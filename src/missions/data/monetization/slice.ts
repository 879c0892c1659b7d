/*
 * Holds the results of several monetization requests in one shared entity. The four list requests
 * go through `replaceList`, which overwrites a whole list, while badge progress and products are
 * added to records under keys made from the request's arguments. Each success reducer writes its
 * data first and then passes the name of the changed field to `setResult`.
 */
import type {Draft} from '@reduxjs/toolkit';
import {setOwn} from '#/core/records';
import {createDomain, createSingletonState, setResult} from '#/core/requests/createDomain';
import type {SingletonState, SucceededAction} from '#/core/requests/types';
import * as requests from './requests';
import {makeRecordId} from './selectors';
import type {Monetization} from './types';

type ListName = 'slotsBenefits' | 'promotions' | 'memberships' | 'subscriberCounts';

/** Creates a reducer that replaces a list in `state.entity`, such as `memberships`. */
const replaceList =
  <N extends ListName>(name: N) =>
  (
    state: Draft<SingletonState<Monetization>>,
    action: SucceededAction<unknown, Monetization[N]>,
  ) => {
    // A success without a payload empties the list instead of keeping the previous one, so readers
    // can rely on finding an array.
    state.entity[name] = action.payload ?? [];
    setResult(state, action, name);
  };

export const monetization_next = createDomain(
  'monetization_next',
  createSingletonState<Monetization>({
    slotsBenefits: [],
    promotions: [],
    badges: {},
    memberships: [],
    subscriberCounts: [],
    productsByEntity: {},
  }),
)
  .addRequest(requests.getSlotsBenefits, {success: replaceList('slotsBenefits')})
  .addRequest(requests.getUserPromotions, {success: replaceList('promotions')})
  .addRequest(requests.getMemberships, {success: replaceList('memberships')})
  .addRequest(requests.getSubscriberCount, {success: replaceList('subscriberCounts')})
  .addRequest(requests.getBadgeProgress, {
    success(state, action) {
      const {entityId, entityType, tier} = action.meta.request.args;
      // The tier goes into the key too, so that progress is stored per tier of an entity and not
      // just per entity.
      setOwn(state.entity.badges, makeRecordId(entityId, entityType, tier), action.payload);
      setResult(state, action, 'badges');
    },
  })
  .addRequest(requests.getProductsByEntity, {
    success(state, action) {
      const {entityId, entityType} = action.meta.request.args;
      setOwn(state.entity.productsByEntity, makeRecordId(entityId, entityType), action.payload);
      setResult(state, action, 'productsByEntity');
    },
  })
  .addRequest(requests.updateUserNicknameViaBenefit, {success: false});
