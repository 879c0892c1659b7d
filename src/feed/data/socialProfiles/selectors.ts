/*
 * Looks up social profiles by ID in the `socialProfiles` state, either one at a time or as lists
 * that leave out profiles that aren't stored.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {makeSocialProfileId, type SocialProfile, type SocialProfiles} from './types';

interface WithProfileIds {
  profileIds: readonly string[];
}

export const selectSocialProfiles = (state: RootState): SocialProfiles => state.socialProfiles;

export const selectSocialProfile = (
  state: RootState,
  {profileId}: {profileId: string},
): SocialProfile | undefined => selectSocialProfiles(state)[profileId];

export const selectSocialProfilesByIds = (
  state: RootState,
  {profileIds}: WithProfileIds,
): SocialProfile[] =>
  profileIds.flatMap(profileId => selectSocialProfile(state, {profileId}) ?? []);

/** The user's own profile comes first. */
export const selectSortedSocialProfilesByIds = createSelector(
  [
    selectSocialProfiles,
    (_: RootState, {profileIds}: WithProfileIds) => profileIds,
    selectCurrentUserId,
  ],
  (profiles, ids, userId) => {
    // For the user ID "7", the own ID is "7_user", so ["3_team", "7_user", "5_user"] becomes
    // ["7_user", "3_team", "5_user"].
    const ownId = makeSocialProfileId({id: userId});
    // Stays empty if the list doesn't contain the user, so the own profile is moved but never
    // added.
    const ownIds = ids.filter(id => id === ownId);
    return [...ownIds, ...ids.filter(id => id !== ownId)].flatMap(id => profiles[id] ?? []);
  },
);

export const makeSelectSortedSocialProfilesByIds = () => selectSortedSocialProfilesByIds;
