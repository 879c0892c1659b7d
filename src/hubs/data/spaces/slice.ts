import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getSpaceAction} from './requests';
import type {Space} from './types';

/** Kept by id, so that nobody is sent to authorise the application of another organizer. */
export const spaces = createDomain('spaces', createEntitiesState<Space>(), {
  disableDefaultFailureHandler: true,
}).addRequest(getSpaceAction, {success: storeOne((_, {spaceId}) => spaceId)});
