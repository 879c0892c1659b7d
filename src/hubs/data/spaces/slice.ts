import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getSpaceAction} from './requests';
import type {Space} from './types';

/**
 * The spaces of organizers by id. A space contains the application that players authorize, so a
 * mix-up would make them authorize another organizer's application.
 */
export const spaces = createDomain('spaces', createEntitiesState<Space>(), {
  disableDefaultFailureHandler: true,
}).addRequest(getSpaceAction, {success: storeOne((_, {spaceId}) => spaceId)});
