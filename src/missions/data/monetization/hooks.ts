/*
 * Turns the monetization requests into React hooks. Each read hook pairs a request with a selector
 * for its data, typed as one field of `Monetization`.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectSingletonEntityDataByRequest} from '#/core/requests/selectors';
import * as requests from './requests';
import type {Monetization} from './types';

/**
 * `N` exists only in the types, and the selector isn't told at runtime which field is meant. The
 * name therefore has to be matched to the request by hand, or the hook's result gets the wrong
 * type.
 */
const makeFieldSelector = <N extends keyof Monetization>() =>
  createSelectSingletonEntityDataByRequest<Monetization[N]>();

export const useGetSlotsBenefits = createUseRequestHook(
  requests.getSlotsBenefits,
  makeFieldSelector<'slotsBenefits'>(),
);
export const useGetUserPromotions = createUseRequestHook(
  requests.getUserPromotions,
  makeFieldSelector<'promotions'>(),
);
export const useGetBadgeProgress = createUseRequestHook(
  requests.getBadgeProgress,
  makeFieldSelector<'badges'>(),
);
export const useGetMemberships = createUseRequestHook(
  requests.getMemberships,
  makeFieldSelector<'memberships'>(),
);
export const useGetSubscriberCount = createUseRequestHook(
  requests.getSubscriberCount,
  makeFieldSelector<'subscriberCounts'>(),
);
export const useGetProductsByEntity = createUseRequestHook(
  requests.getProductsByEntity,
  makeFieldSelector<'productsByEntity'>(),
);
/**
 * Has no selector, because the nickname isn't part of the monetization data.
 */
export const useUpdateUserNicknameViaBenefit = createUseDispatchableRequestHook(
  requests.updateUserNicknameViaBenefit,
);
