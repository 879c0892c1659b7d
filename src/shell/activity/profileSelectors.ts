import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import type {SocialProfile, SocialProfiles} from '#/feed/data/socialProfiles/types';

// These selectors return the profiles that occur in activities. The user's own profiles are in
// another slice, `socialProfiles`.

export const selectSocialProfiles = (state: RootState): SocialProfiles =>
  state.socialProfiles_next.entities;

export const selectSocialProfile = (
  state: RootState,
  {profileId}: {profileId: string},
): SocialProfile | undefined => selectSocialProfiles(state)[profileId];

export const makeSelectSocialProfilesByIds = () =>
  createStableSelector(
    [
      selectSocialProfiles,
      (_: RootState, {profileIds}: {profileIds: readonly string[]}) => profileIds,
    ],
    (profiles, ids) => ids.flatMap(id => profiles[id] ?? []),
  );
