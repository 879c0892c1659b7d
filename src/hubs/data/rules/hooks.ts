import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {createRule, editRule, getRule, getRules} from './requests';
import type {HubRule} from './types';

const one = createSelectEntityByRequest<HubRule>();
const list = createSelectEntityListByRequest<HubRule>();

export const useGetRuleById = createUseRequestHook(getRule, one);
export const useDispatchableGetRuleById = createUseDispatchableRequestHook(getRule, one);
export const useGetRules = createUseRequestHook(getRules, list);
export const useDispatchableGetRules = createUseDispatchableRequestHook(getRules, list);
export const useLoadMoreGetRules = createUseLoadMoreRequestHook(getRules, list);
export const useDispatchableCreateRule = createUseDispatchableRequestHook(createRule, one);
export const useDispatchableEditRule = createUseDispatchableRequestHook(editRule, one);
