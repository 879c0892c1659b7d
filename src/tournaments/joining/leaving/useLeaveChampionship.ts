/*
 * Turns the two removal requests into actions that report their own outcome. Both pass through one
 * helper, which waits for the request, shows a toast and resolves to a boolean, so callers can add
 * a next step without handling errors. The team's ID comes from the user's current tournament
 * entry, and one loading flag covers both requests.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useRemoveSubscription,
  useRemoveSubscriptionMember,
} from '#/tournaments/data/subscriptions/hooks';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useTournamentEntry} from '../useTournamentEntry';

/**
 * Returns functions that withdraw the whole team or only the user from a tournament. Both functions
 * show the result in a toast and return whether they succeeded.
 */
export function useLeaveChampionship(championshipId: string) {
  const {formatMessage} = useIntl();
  const {userId, subscription} = useTournamentEntry(championshipId);
  const teamRemoval = useRemoveSubscription();
  const memberRemoval = useRemoveSubscriptionMember();
  const resultToasts = useResultToasts();
  const teamId = subscription?.team?.id;

  async function showLeaveResult(request: Promise<unknown>): Promise<boolean> {
    // The callback ignores the cause of the failure, so each error shows the same general message.
    const hasLeft = await waitForSuccess(request, () =>
      resultToasts.showFailure(formatMessage(sharedMessages.somethingWentWrong)),
    );
    if (hasLeft)
      resultToasts.showSuccess(formatMessage(sharedMessages.leaveTournamentToastMessage));
    return hasLeft;
  }

  return {
    isLeaving: teamRemoval.isLoading || memberRemoval.isLoading,
    // Without a team ID, this resolves to false without a request or a toast.
    withdrawTeam: async () =>
      teamId ? showLeaveResult(teamRemoval.dispatchAndWait({championshipId, teamId})) : false,
    // Removing a single member also needs the user's ID, so a missing one gives false in the same
    // way.
    leaveTeam: async () =>
      teamId && userId
        ? showLeaveResult(memberRemoval.dispatchAndWait({championshipId, teamId, userId}))
        : false,
  };
}
