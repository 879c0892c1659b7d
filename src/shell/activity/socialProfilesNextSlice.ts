import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {getActivityList} from './requests';

/** Whoever and whatever the user's activities speak of. */
export const socialProfiles_next = createDomain(
  'socialProfiles_next',
  createEntitiesState<SocialProfile>(),
  {disableDefaultFailureHandler: true},
).addCase(getActivityList.success, (state, {payload}) => {
  for (const [id, profile] of Object.entries(payload.entities.socialProfiles)) {
    storeEntity(state, id, profile);
  }
});
