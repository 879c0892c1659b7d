import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useRemoveSubscription,
  useRemoveSubscriptionMember,
} from '#/tournaments/data/subscriptions/hooks';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useTournamentEntry} from '../useTournamentEntry';

/** The two ways out of a tournament. Each tells how it went, and gives whether the user is out. */
export function useLeaveChampionship(championshipId: string) {
  const {formatMessage} = useIntl();
  const {userId, subscription} = useTournamentEntry(championshipId);
  const team = useRemoveSubscription();
  const member = useRemoveSubscriptionMember();
  const outcome = useResultToasts();
  const teamId = subscription?.team?.id;

  async function tell(leaving: Promise<unknown>): Promise<boolean> {
    const hasLeft = await waitForSuccess(leaving, () =>
      outcome.showFailure(formatMessage(sharedMessages.somethingWentWrong)),
    );
    if (hasLeft) outcome.showSuccess(formatMessage(sharedMessages.leaveTournamentToastMessage));
    return hasLeft;
  }

  return {
    isLeaving: team.isLoading || member.isLoading,
    withdrawTeam: async () =>
      teamId ? tell(team.dispatchAndWait({championshipId, teamId})) : false,
    leaveTeam: async () =>
      teamId && userId ? tell(member.dispatchAndWait({championshipId, teamId, userId})) : false,
  };
}
