/*
 * Offers the rule requests as React hooks. Each hook pairs a request with one of two shared
 * selectors: one for requests that return a single rule and one for requests that return a list.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {createRule, editRule, getRule, getRules} from './requests';
import type {HubRule} from './types';

/**
 * Creating and editing also return one rule, so their hooks share this selector with `getRule`.
 */
const selectRequestedRule = createSelectEntityByRequest<HubRule>();
const selectRequestedRules = createSelectEntityListByRequest<HubRule>();

export const useGetRuleById = createUseRequestHook(getRule, selectRequestedRule);
export const useDispatchableGetRuleById = createUseDispatchableRequestHook(
  getRule,
  selectRequestedRule,
);
/**
 * The same list request backs three hooks, which differ in how the request is started or
 * continued.
 */
export const useGetRules = createUseRequestHook(getRules, selectRequestedRules);
export const useDispatchableGetRules = createUseDispatchableRequestHook(
  getRules,
  selectRequestedRules,
);
export const useLoadMoreGetRules = createUseLoadMoreRequestHook(getRules, selectRequestedRules);
export const useDispatchableCreateRule = createUseDispatchableRequestHook(
  createRule,
  selectRequestedRule,
);
export const useDispatchableEditRule = createUseDispatchableRequestHook(
  editRule,
  selectRequestedRule,
);
