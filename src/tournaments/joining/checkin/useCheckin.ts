/*
 * Derives from the championship, the subscription and the current user whether check-in is shown
 * and whether this user can do it. The rules are plain functions, and the hook only adds the user
 * id from the store.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {Championship} from '#/tournaments/data/championship/types';
import type {Subscription} from '#/tournaments/data/subscriptions/types';
import {isOpenForJoining} from '../join/rules';

interface CheckinArgs {
  championship?: Championship;
  subscription?: Subscription;
}

/** Returns whether to show the check-in, and whether the user can check their team in now. */
export function getCheckinState({championship, subscription}: CheckinArgs, userId?: string) {
  // The user id must be checked too: otherwise a missing id would equal a missing `leader`, and
  // the user would count as captain.
  if (!championship || !subscription || !userId) {
    return {isCheckinVisible: false, isCheckinEnabled: false, isCurrentUserLeader: false};
  }
  const isCurrentUserLeader = subscription.leader === userId;
  // Visibility doesn't depend on being captain, but enabling does. A captain with a 'registered'
  // team can check in during 'checkin' if the championship has check-in enabled; once the team is
  // 'checkedIn', both flags are false.
  return {
    isCurrentUserLeader,
    isCheckinVisible: isOpenForJoining(championship.status) && subscription.status !== 'checkedIn',
    isCheckinEnabled:
      isCurrentUserLeader &&
      championship.status === 'checkin' &&
      isCheckInDue({championship, subscription}),
  };
}

/** Whether the team is complete but hasn't checked in yet. */
export const isCheckInDue = ({championship, subscription}: CheckinArgs): boolean =>
  Boolean(championship?.checkinEnabled) &&
  (subscription?.status === 'joined' || subscription?.status === 'registered');

export const useCheckin = (entry: CheckinArgs) =>
  getCheckinState(entry, useAppSelector(selectCurrentUserId));
