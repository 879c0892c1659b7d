import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {getSpaceAction} from './requests';
import type {Space} from './types';

/** Kept by id, so that nobody is sent to authorise the application of another organizer. */
export const spaces = createDomain('spaces', emptyEntities<Space>(), {
  disableDefaultFailureHandler: true,
}).addRequest(getSpaceAction, {success: storeOne((_, {spaceId}) => spaceId)});
