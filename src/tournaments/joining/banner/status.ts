export interface Standing {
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
export function chooseTeamStatus(standing: Standing) {
  const {isPreRegistration, isFull, isCheckInDue, isLeader} = standing;
  if (standing.arePlayersRequired) return 'xPlayersRequiredDescription';
  if (isPreRegistration && isFull && !standing.hasReservedSlot) {
    return isCheckInDue
      ? 'tournamentIsFullCheckInIfSlotBecomesAvailable'
      : 'tournamentIsFullPlayIfSlotBecomesAvailable';
  }
  if (isCheckInDue) return isLeader ? 'youMustCheckInToConfirm' : 'yourCaptainMustCheckInToConfirm';
  if (isPreRegistration && !isFull && standing.isRegistered) {
    return isLeader
      ? 'youMustCheckInToConfirm'
      : 'captainNeedsToTakeActionToConfirmPlaceInTournament';
  }
  return undefined;
}
