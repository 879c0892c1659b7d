import {keepErrorCode, mergeEntity, setUploadedImage, storeList} from '#/core/requests/cases';
import {createDomain, defaultFailureHandler, emptyEntities} from '#/core/requests/createDomain';
import * as requests from './requests';
import type {Hub} from './types';

export const hubs = createDomain('hubs', emptyEntities<Hub>(), {disableDefaultFailureHandler: true})
  .addRequest(requests.getHub, {failure: defaultFailureHandler})
  // A list tells less of a hub than may be known already.
  .addRequest(requests.getOrganizerHubs, {success: storeList('guid', mergeEntity)})
  .addRequest(requests.createHub)
  .addRequest(requests.updateHub, {failure: keepErrorCode})
  .addRequest(requests.deleteHub)
  .addRequest(requests.updateHubAvatar, {success: setUploadedImage('avatar')})
  .addRequest(requests.updateHubCover, {success: setUploadedImage('coverImage')})
  .addRequest(requests.updateHubFeaturingImage, {success: setUploadedImage('featuringImage')});
