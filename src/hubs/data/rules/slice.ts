import {storeList, storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {createRule, editRule, getRule, getRules} from './requests';
import type {Rule} from './types';

export const rules = createDomain('rules', emptyEntities<Rule>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getRules, {success: storeList('guid')})
  .addRequest(getRule, {success: storeOne('guid')})
  .addRequest(createRule, {success: storeOne('guid')})
  .addRequest(editRule, {success: storeOne('guid')});
