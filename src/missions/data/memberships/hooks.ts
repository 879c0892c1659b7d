/*
 * Connects the membership requests, socket events and selectors to React components. The list
 * hooks at the end all load through `useGetMemberships`, but return what a selector finds in the
 * `memberships_next` slice instead of the response's own list. A pushed event that changes the
 * slice therefore reaches them without a new request.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {membershipPaused, membershipsUpdated} from './events';
import {cancelRenewal, getMemberships, markNotificationAsRead, setReminder} from './requests';
import {
  selectUserDREVIKMemberships,
  selectUserOrganizerMemberships,
  selectUserZELVANMembership,
} from './selectors';
import type {Membership, MembershipsQuery} from './types';

const selectMembershipByRequest = createSelectEntityByRequest<Membership>();

export const useMembershipsUpdated = createUseSocketActionHook(membershipsUpdated);
export const useMembershipPaused = createUseSocketActionHook(membershipPaused);
export const useMarkNotificationAsRead = createUseDispatchableRequestHook(markNotificationAsRead);
export const useCancelRenewal = createUseDispatchableRequestHook(
  cancelRenewal,
  selectMembershipByRequest,
);
export const useSetReminder = createUseDispatchableRequestHook(
  setReminder,
  selectMembershipByRequest,
);
export const useGetMemberships = createUseRequestHook(
  getMemberships,
  createSelectEntityListByRequest<Membership>(),
);

export function useGetOrganizerMemberships(query?: MembershipsQuery) {
  // `entityType` comes after the spread, so a caller's query can add filters but can't change the
  // type.
  const {isLoading, revalidate, error} = useGetMemberships({...query, entityType: 'organizer'});
  const memberships = useAppSelector(selectUserOrganizerMemberships);
  return {isLoading, revalidate, error, memberships};
}

export function useGetZELVANMembership(query?: MembershipsQuery) {
  const userId = useAppSelector(selectCurrentUserId);
  // The query is built in a function that throws without a user ID, so no query object exists
  // until someone is signed in.
  const {isLoading, error} = useGetMemberships(() => {
    if (!userId) throw new Error('missing current user');
    return {...query, entityType: 'platform'};
  });
  const membership = useAppSelector(selectUserZELVANMembership);
  return {isLoading, error, membership};
}

export function useGetDREVIKMemberships() {
  // Sends no filter besides `entityType`, which also lets the slice drop platform memberships that
  // are missing from the response. The selector then narrows the stored ones to the drevik type.
  const {isLoading, revalidate, error} = useGetMemberships({entityType: 'platform'});
  const memberships = useAppSelector(selectUserDREVIKMemberships);
  return {isLoading, revalidate, error, memberships};
}
