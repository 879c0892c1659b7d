/*
 * Sends the calls for reading, creating and editing rules to one endpoint. Rule ids are encoded
 * before they become part of a path.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {HubRule} from './types';

const rules = zelvanApi.createEndpoint('/rules/v1/rules');

export type RuleChange = Partial<HubRule> & {ruleId: string};

export const getRules = (params: object) => rules.get('', {params});
export const getById = (ruleId: string) => rules.get(encodePathSegment(ruleId));
export const createRule = (fields: Partial<HubRule>) => rules.post('', fields);
/**
 * `ruleId` is removed from the fields, so it is sent in the path but not in the body.
 */
export const editRule = ({ruleId, ...fields}: RuleChange) =>
  rules.put(encodePathSegment(ruleId), fields);
