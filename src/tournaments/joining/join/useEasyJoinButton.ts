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
import {createSoloTeam, isOpenForJoining} from './rules';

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
  const registrationRequest = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: requireArg(registrationId),
  }));
  const {registration} = useEasyJoin({championshipId});
  // A push may take away what an answer has brought. An entry that names none has none.
  const isRegistrationKnown =
    !registrationId ||
    registrationRequest.status === RequestStatus.Loaded ||
    isNotFound(registrationRequest.error);
  const hasJoined = Boolean(registration ?? (subscription && !isRegistrationKnown));

  async function join(): Promise<boolean> {
    if (!userId) return false;
    const request = dispatchAndWait({championshipId, ...createSoloTeam(userId)});
    const isSuccessful = await waitForSuccess(request, showToast);
    if (isSuccessful) registrationRequest.revalidate({forceNew: true});
    return isSuccessful;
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
