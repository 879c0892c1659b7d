/*
 * Collects the rules from all four requests in one set of entities with `guid` as the key, so an
 * edited rule replaces the copy that was loaded earlier.
 */
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRule, editRule, getRule, getRules} from './requests';
import type {HubRule} from './types';

export const rules = createDomain('rules', createEntitiesState<HubRule>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getRules, {success: storeList('guid')})
  .addRequest(getRule, {success: storeOne('guid')})
  .addRequest(createRule, {success: storeOne('guid')})
  .addRequest(editRule, {success: storeOne('guid')});
