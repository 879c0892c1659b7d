/*
 * Defines the store requests for rules. Each one wraps an API call and declares the types of its
 * arguments and payload.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {HubRule} from './types';

export const getRules = createRequest(
  'rules',
  'getRules',
  extractPayload<object, HubRule[]>(api.getRules),
);

/**
 * The request takes an object, but `api.getById` takes a plain id, so the id is unwrapped here.
 */
export const getRule = createRequest(
  'rules',
  'getRule',
  extractPayload<{ruleId: string}, HubRule>(({ruleId}) => api.getById(ruleId)),
);

export const createRule = createMutation(
  'rules',
  'createRule',
  extractPayload<Partial<HubRule>, HubRule>(api.createRule),
);

export const editRule = createMutation(
  'rules',
  'editRule',
  extractPayload<api.RuleChange, HubRule>(api.editRule),
);
