/*
 * Stores the loaded spaces by id.
 */
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getSpaceAction} from './requests';
import type {Space} from './types';

/**
 * `Space` has no id field, so the key is taken from the arguments of the request.
 */
export const spaces = createDomain('spaces', createEntitiesState<Space>(), {
  disableDefaultFailureHandler: true,
}).addRequest(getSpaceAction, {success: storeOne((_, {spaceId}) => spaceId)});
