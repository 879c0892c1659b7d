import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectSingletonEntityDataByRequest} from '#/core/requests/selectors';
import * as requests from './requests';
import type {Monetization} from './types';

const field = <N extends keyof Monetization>() =>
  createSelectSingletonEntityDataByRequest<Monetization[N]>();

export const useGetSlotsBenefits = createUseRequestHook(
  requests.getSlotsBenefits,
  field<'slotsBenefits'>(),
);
export const useGetUserPromotions = createUseRequestHook(
  requests.getUserPromotions,
  field<'promotions'>(),
);
export const useGetBadgeProgress = createUseRequestHook(
  requests.getBadgeProgress,
  field<'badges'>(),
);
export const useGetMemberships = createUseRequestHook(
  requests.getMemberships,
  field<'memberships'>(),
);
export const useGetSubscriberCount = createUseRequestHook(
  requests.getSubscriberCount,
  field<'subscriberCounts'>(),
);
export const useGetProductsByEntity = createUseRequestHook(
  requests.getProductsByEntity,
  field<'productsByEntity'>(),
);
export const useUpdateUserNicknameViaBenefit = createUseDispatchableRequestHook(
  requests.updateUserNicknameViaBenefit,
);
