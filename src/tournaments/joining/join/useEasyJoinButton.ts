import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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

/** Lets the user join alone with a single press, and form a team afterwards. */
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
  // This sends no additional request, because `useTournaments` requests the same registration.
  const registrationRequest = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: skipIfMissing(registrationId),
  }));
  const {registration} = useEasyJoin({championshipId});
  // Check the request's status instead of its data, because a realtime event can remove a loaded
  // registration from the store.
  const isRegistrationKnown =
    !registrationId ||
    registrationRequest.status === RequestStatus.Loaded ||
    isNotFound(registrationRequest.error);
  // Until the registration has loaded, assume that a user with a tournament entry (`subscription`)
  // has joined.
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
    /** Always false with pre-registration, because `TournamentFullPanel` is shown instead. */
    isTournamentFull: isFull && !isPreRegistration,
    isLoading,
    shouldReconnectAccount,
    shouldHideButton: !isOpen || hasJoined,
    isJoinButtonEnabled: isOpen && !isFull && isRegionAllowed && isSkillRequirementMet,
    /** Joins the tournament and returns whether this succeeded. A toast shows any error. */
    onJoinPress: join,
  };
}
