import type {ByChampionship} from '#/tournaments/data/championship/types';
import {
  useIsGameRegionAllowed,
  useIsSkillLevelMet,
  useIsTournamentFull,
  useShouldReconnectAccount,
} from '#/tournaments/data/joining/hooks';
import {useJoinChampionship} from '#/tournaments/data/subscriptions/hooks';
import {attempt} from '#/ui/feedback/attempt';
import {useEntry} from '../useEntry';
import {useRefusal} from '../useRefusal';
import {onePlayerTeam, takesJoins} from './rules';

/** Joining in one press: alone at first, the team is made afterwards. */
export function useEasyJoinButton({championshipId}: ByChampionship) {
  const {userId, championship, subscription} = useEntry(championshipId);
  const isFull = useIsTournamentFull(championshipId);
  const {isRegionAllowed} = useIsGameRegionAllowed({championshipId});
  const {isSkillRequirementMet} = useIsSkillLevelMet({championshipId});
  const shouldReconnectAccount = useShouldReconnectAccount(championship?.game);
  const {dispatchAndWait, isLoading} = useJoinChampionship();
  const {showToast} = useRefusal();
  const isOpen = takesJoins(championship?.status);
  return {
    game: championship?.game,
    isLoading,
    shouldReconnectAccount,
    shouldHideButton: !isOpen || subscription !== undefined,
    isJoinButtonEnabled: isOpen && !isFull && isRegionAllowed && isSkillRequirementMet,
    /** Gives whether the user has joined. A refusal has been told by then. */
    onJoinPress: async () =>
      userId !== undefined &&
      attempt(dispatchAndWait({championshipId, ...onePlayerTeam(userId)}), showToast),
  };
}
