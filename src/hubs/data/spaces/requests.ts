/*
 * Wraps the API call for one space as a store request in the "spaces" domain.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {getSpace} from './api';
import type {Space} from './types';

export const getSpaceAction = createRequest(
  'spaces',
  'getSpaceAction',
  extractPayload<{spaceId: string}, Space>(getSpace),
);
