import {requireArg} from '#/core/requests/requestArgsHooks';
import {RequestStatus} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {
  useEasyJoin,
  useIsGameRegionAllowed,
  useIsSkillLevelMet,
  useIsTournamentFull,
  useShouldReconnectAccount,
} from '#/tournaments/data/joining/hooks';
import {useGetChampionshipRegistration} from '#/tournaments/data/registration/hooks';
import {useJoinChampionship} from '#/tournaments/data/subscriptions/hooks';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useTournamentEntry} from '../useTournamentEntry';
import {isOpenForJoining, onePlayerTeam} from './rules';

/** Joining in one press: alone at first, the team is made afterwards. */
export function useEasyJoinButton({championshipId}: WithChampionshipId) {
  const {userId, championship, subscription, isPreRegistration} =
    useTournamentEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const {isRegionAllowed} = useIsGameRegionAllowed({championshipId});
  const {isSkillRequirementMet} = useIsSkillLevelMet({championshipId});
  const shouldReconnectAccount = useShouldReconnectAccount(championship?.game);
  const {dispatchAndWait, isLoading} = useJoinChampionship();
  const {showToast} = useJoinErrorToast();
  const isOpen = isOpenForJoining(championship?.status);
  const registrationId = subscription?.registration?.id;
  // The tournament's loader asks for it too, and one call serves both.
  const reading = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: requireArg(registrationId),
  }));
  const {registration} = useEasyJoin({championshipId});
  // A push may take away what an answer has brought. An entry that names none has none.
  const isRead =
    !registrationId || reading.status === RequestStatus.Loaded || isNotFound(reading.error);
  const hasJoined = Boolean(registration ?? (subscription && !isRead));

  async function join(): Promise<boolean> {
    if (!userId) return false;
    const joining = dispatchAndWait({championshipId, ...onePlayerTeam(userId)});
    const isDone = await waitForSuccess(joining, showToast);
    if (isDone) reading.revalidate({forceNew: true});
    return isDone;
  }

  return {
    game: championship?.game,
    /** Where one may sign up without a slot, a panel says so. */
    isTournamentFull: isFull && !isPreRegistration,
    isLoading,
    shouldReconnectAccount,
    shouldHideButton: !isOpen || hasJoined,
    isJoinButtonEnabled: isOpen && !isFull && isRegionAllowed && isSkillRequirementMet,
    /** Gives whether the user has joined. A refusal has been told by then. */
    onJoinPress: join,
  };
}
