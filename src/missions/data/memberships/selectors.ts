import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {isOfKind, TYPES} from './constants';
import type {Membership} from './types';

const selectAll = createSelector(
  [(state: RootState) => state.memberships_next.entities],
  entities => Object.values(entities),
);

const isDrevik = ({membershipType}: Membership) => membershipType === TYPES.drevik.value;

// What gives access: not paused, and to anybody.

export const selectMemberships = createSelector([selectAll], all =>
  all.filter(({paused}) => !paused),
);

export const makeSelectUserPlatformMembershipByType =
  () =>
  (state: RootState, {membershipType}: {membershipType: string}) =>
    selectMemberships(state).find(held => held.membershipType === membershipType);

export const makeSelectUserPlatformMembershipsByTypes = () =>
  createStableSelector(
    [
      selectMemberships,
      (_: RootState, args: {membershipTypes: readonly string[]}) => args.membershipTypes,
    ],
    (memberships, types) =>
      memberships.filter(held => types.some(type => type === held.membershipType)),
  );

// What the user has, paused or not.

export const selectUserPlatformMemberships = createSelector([selectAll], all =>
  all.filter(isOfKind('platform')),
);
export const selectUserOrganizerMemberships = createSelector([selectAll], all =>
  all.filter(isOfKind('organizer')),
);
export const selectUserDREVIKMemberships = createSelector([selectUserPlatformMemberships], all =>
  all.filter(isDrevik),
);
export const selectUserDREVIKMembership = (state: RootState): Membership | undefined =>
  selectUserDREVIKMemberships(state)[0];
export const selectUserZELVANMembership = (state: RootState) =>
  selectUserPlatformMemberships(state).find(held => !isDrevik(held));
