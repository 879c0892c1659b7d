import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Rule} from './types';

const rules = zelvanApi.createEndpoint('/rules/v1/rules');

export type RuleChange = Partial<Rule> & {ruleId: string};

export const getRules = (params: object) => rules.get('', {params});
export const getById = (ruleId: string) => rules.get(pathSegment(ruleId));
export const createRule = (fields: Partial<Rule>) => rules.post('', fields);
export const editRule = ({ruleId, ...fields}: RuleChange) => rules.put(pathSegment(ruleId), fields);
