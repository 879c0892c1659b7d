import {need} from '#/core/requests/requestArgsHooks';
import {RequestStatus} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {
  useEasyJoin,
  useIsGameRegionAllowed,
  useIsSkillLevelMet,
  useIsTournamentFull,
  useShouldReconnectAccount,
} from '#/tournaments/data/joining/hooks';
import {useGetChampionshipRegistration} from '#/tournaments/data/registration/hooks';
import {useJoinChampionship} from '#/tournaments/data/subscriptions/hooks';
import {attempt} from '#/ui/feedback/attempt';
import {useEntry} from '../useEntry';
import {useRefusal} from '../useRefusal';
import {onePlayerTeam, takesJoins} from './rules';

/** Joining in one press: alone at first, the team is made afterwards. */
export function useEasyJoinButton({championshipId}: ByChampionship) {
  const {userId, championship, subscription, isPreRegistration} = useEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const {isRegionAllowed} = useIsGameRegionAllowed({championshipId});
  const {isSkillRequirementMet} = useIsSkillLevelMet({championshipId});
  const shouldReconnectAccount = useShouldReconnectAccount(championship?.game);
  const {dispatchAndWait, isLoading} = useJoinChampionship();
  const {showToast} = useRefusal();
  const isOpen = takesJoins(championship?.status);
  const registrationId = subscription?.registration?.id;
  // The tournament's loader asks for it too, and one call serves both.
  const reading = useGetChampionshipRegistration(() => ({
    championshipId,
    registrationId: need(registrationId),
  }));
  const {registration} = useEasyJoin({championshipId});
  // A push may take away what an answer has brought. An entry that names none has none.
  const isRead =
    !registrationId || reading.status === RequestStatus.Loaded || isNotFound(reading.error);
  const hasJoined = Boolean(registration ?? (subscription && !isRead));

  async function join(): Promise<boolean> {
    if (!userId) return false;
    const joining = dispatchAndWait({championshipId, ...onePlayerTeam(userId)});
    const isDone = await attempt(joining, showToast);
    if (isDone) reading.revalidate({anew: true});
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
