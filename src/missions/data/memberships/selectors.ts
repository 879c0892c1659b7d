/*
 * Derives lists and single memberships from the entities of the `memberships_next` slice.
 * Everything starts from one memoized array of the stored entities, which the two groups below
 * narrow further. Selectors that build a list are memoized because `filter` returns a new array on
 * each run, while those that pick one membership return the stored object itself.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {isForEntityType, TYPES} from './constants';
import type {Membership} from './types';

const selectAllMemberships = createSelector(
  [(state: RootState) => state.memberships_next.entities],
  entities => Object.values(entities),
);

const isDrevikMembership = ({membershipType}: Membership) => membershipType === TYPES.drevik.value;

// Active memberships: those that aren't paused

export const selectMemberships = createSelector([selectAllMemberships], memberships =>
  memberships.filter(({paused}) => !paused),
);

/**
 * Returns the first match, or undefined if the user has no such membership or has paused it.
 */
export const makeSelectUserPlatformMembershipByType =
  () =>
  (state: RootState, {membershipType}: {membershipType: string}) =>
    selectMemberships(state).find(membership => membership.membershipType === membershipType);

/**
 * The result keeps the order of the stored memberships, not that of `membershipTypes`. An empty
 * list of types matches nothing.
 */
export const makeSelectUserPlatformMembershipsByTypes = () =>
  createStableSelector(
    [
      selectMemberships,
      (_: RootState, args: {membershipTypes: readonly string[]}) => args.membershipTypes,
    ],
    (memberships, types) =>
      memberships.filter(membership => types.some(type => type === membership.membershipType)),
  );

// All memberships, including paused ones

export const selectUserPlatformMemberships = createSelector([selectAllMemberships], memberships =>
  memberships.filter(isForEntityType('platform')),
);
export const selectUserOrganizerMemberships = createSelector([selectAllMemberships], memberships =>
  memberships.filter(isForEntityType('organizer')),
);
export const selectUserDREVIKMemberships = createSelector(
  [selectUserPlatformMemberships],
  memberships => memberships.filter(isDrevikMembership),
);
export const selectUserDREVIKMembership = (state: RootState): Membership | undefined =>
  selectUserDREVIKMemberships(state)[0];
/**
 * Matches by exclusion: the first platform membership of any type but drevik is returned, even one
 * without a `membershipType`.
 */
export const selectUserZELVANMembership = (state: RootState) =>
  selectUserPlatformMemberships(state).find(membership => !isDrevikMembership(membership));
