import {
  SUBSCRIPTION_STATUS,
  SUBSCRIPTIONS,
} from '#/tournaments/data/championship/constants/statuses';
import type {SubscriptionStatus} from '#/tournaments/data/subscriptions/types';
import {canStillJoin} from '../join/rules';

/** Returns "eliminated" or "cancelled" if the team no longer plays, otherwise undefined. */
export function getFinalStatus(status = '', tournamentStatus?: string) {
  if (tournamentStatus === 'cancelled') return tournamentStatus;
  const statusKey = SUBSCRIPTION_STATUS[status]?.intlKey;
  return statusKey === 'eliminated' || statusKey === 'cancelled' ? statusKey : undefined;
}

/**
 * Whether a team takes part in a tournament that can no longer be joined. All its players then
 * count as ready, whatever their registration says.
 */
export const isInPlay = (status?: SubscriptionStatus, tournamentStatus?: string): boolean =>
  !canStillJoin(tournamentStatus) &&
  SUBSCRIPTIONS.ACTIVE_STATUS_CODES.some(activeStatus => activeStatus === status) &&
  !getFinalStatus(status, tournamentStatus);

export interface TeamSituation {
  arePlayersRequired: boolean;
  isPreRegistration: boolean;
  isFull: boolean;
  hasReservedSlot: boolean;
  isCheckInDue: boolean;
  /** The team is complete but has no reserved slot. */
  isRegistered: boolean;
  isLeader: boolean;
}

/** Returns the message key for what the team must do next, or undefined if there is nothing. */
export function getTeamStatusKey(situation: TeamSituation) {
  const {isPreRegistration, isFull, isCheckInDue, isLeader} = situation;
  if (situation.arePlayersRequired) return 'xPlayersRequiredDescription';
  if (isPreRegistration && isFull && !situation.hasReservedSlot) {
    return isCheckInDue
      ? 'tournamentIsFullCheckInIfSlotBecomesAvailable'
      : 'tournamentIsFullPlayIfSlotBecomesAvailable';
  }
  if (isCheckInDue) return isLeader ? 'youMustCheckInToConfirm' : 'yourCaptainMustCheckInToConfirm';
  if (isPreRegistration && !isFull && situation.isRegistered) {
    return isLeader
      ? 'youMustCheckInToConfirm'
      : 'captainNeedsToTakeActionToConfirmPlaceInTournament';
  }
  return undefined;
}
