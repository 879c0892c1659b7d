import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Rule} from './types';

export const getRules = createRequest(
  'rules',
  'getRules',
  extractPayload<object, Rule[]>(api.getRules),
);

export const getRule = createRequest(
  'rules',
  'getRule',
  extractPayload<{ruleId: string}, Rule>(({ruleId}) => api.getById(ruleId)),
);

export const createRule = createWrite(
  'rules',
  'createRule',
  extractPayload<Partial<Rule>, Rule>(api.createRule),
);

export const editRule = createWrite(
  'rules',
  'editRule',
  extractPayload<api.RuleChange, Rule>(api.editRule),
);
