import {
  mergeEntity,
  setUploadedImage,
  storeErrorCode,
  storeList,
} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
} from '#/core/requests/createDomain';
import * as requests from './requests';
import type {Hub} from './types';

export const hubs = createDomain('hubs', createEntitiesState<Hub>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getHub, {failure: defaultFailureHandler})
  // The hubs in this list have fewer fields. Merge them, so that stored hubs keep their other
  // fields.
  .addRequest(requests.getOrganizerHubs, {success: storeList('guid', mergeEntity)})
  .addRequest(requests.createHub)
  .addRequest(requests.updateHub, {failure: storeErrorCode})
  .addRequest(requests.deleteHub)
  .addRequest(requests.updateHubAvatar, {success: setUploadedImage('avatar')})
  .addRequest(requests.updateHubCover, {success: setUploadedImage('coverImage')})
  .addRequest(requests.updateHubFeaturingImage, {success: setUploadedImage('featuringImage')});
