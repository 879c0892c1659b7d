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
  // The response of `getOrganizerHubs` contains only some fields of each hub. Merge these fields
  // into the stored hub, so that its other fields are kept.
  .addRequest(requests.getOrganizerHubs, {success: storeList('guid', mergeEntity)})
  .addRequest(requests.createHub)
  .addRequest(requests.updateHub, {failure: storeErrorCode})
  .addRequest(requests.deleteHub)
  .addRequest(requests.updateHubAvatar, {success: setUploadedImage('avatar')})
  .addRequest(requests.updateHubCover, {success: setUploadedImage('coverImage')})
  .addRequest(requests.updateHubFeaturingImage, {success: setUploadedImage('featuringImage')});
