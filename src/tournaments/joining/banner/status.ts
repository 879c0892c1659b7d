import {
  SUBSCRIPTION_STATUS,
  SUBSCRIPTIONS,
} from '#/tournaments/data/championship/constants/statuses';
import type {SubscriptionStatus} from '#/tournaments/data/subscriptions/types';
import {canStillJoin} from '../join/rules';

/** What became of a team that plays no more, in the words of the list of teams. */
export function getFinalStatus(status = '', tournamentStatus?: string) {
  if (tournamentStatus === 'cancelled') return tournamentStatus;
  const statusKey = SUBSCRIPTION_STATUS[status]?.intlKey;
  return statusKey === 'eliminated' || statusKey === 'cancelled' ? statusKey : undefined;
}

/** Once nobody can enter any more, who is in it is ready, whatever their registration says. */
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
  /** Complete, but without a slot. */
  isRegistered: boolean;
  isLeader: boolean;
}

/** The one thing that is to do next for the team's place; nothing when it is safe. */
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
