import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {getActivityList} from './requests';

/** The profiles that the user's activities refer to, such as players and teams. */
export const socialProfiles_next = createDomain(
  'socialProfiles_next',
  createEntitiesState<SocialProfile>(),
  {disableDefaultFailureHandler: true},
).addCase(getActivityList.success, (state, {payload}) => {
  for (const [id, profile] of Object.entries(payload.entities.socialProfiles)) {
    storeEntity(state, id, profile);
  }
});
