import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {Checkin} from '#/tournaments/joining/checkin/Checkin';
import {useCheckin} from '#/tournaments/joining/checkin/useCheckin';
import {EntryErrorPanel} from '#/tournaments/joining/EntryErrorPanel';
import {JoinArea} from '#/tournaments/joining/JoinArea';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import {CongratulationsPanel} from './podium/CongratulationsPanel';
import {SchedulingMatches} from './SchedulingMatches';
import {TournamentImageHeader} from './TournamentImageHeader';

interface Props extends WithChampionshipId {
  scroll: ScrollAnimatedValue;
  isLoading: boolean;
  isEntryLoading: boolean;
  /** The user's place, if they finished the tournament among the first three. */
  place?: number;
  /** Defined only if the user's entry couldn't be loaded. */
  onRetry?: () => void;
}

/** Shows the tournament and the user's participation above the tabs. */
export const ChampionshipHeader = ({championshipId, scroll, onRetry, place, ...loading}: Props) => (
  <>
    <TournamentImageHeader championshipId={championshipId} scroll={scroll} />
    <CheckinOrStartTime championshipId={championshipId} />
    <JoinArea
      championshipId={championshipId}
      {...loading}
      congratulations={
        place && <CongratulationsPanel championshipId={championshipId} position={place} />
      }
    />
    {/* Above the join area, this panel would push the join button to where "View all" was. */}
    {onRetry && <EntryErrorPanel onRetry={onRetry} />}
  </>
);

/**
 * Shows the check-in while it is due. Otherwise, shows when the tournament starts, unless its
 * registration mode is "EASY_JOIN".
 */
function CheckinOrStartTime({championshipId}: WithChampionshipId) {
  const {championship, subscription} = useTournamentEntry(championshipId);
  const {isCheckinVisible} = useCheckin({championship, subscription});
  if (!championship || !subscription?.status) return null;

  const isEasyJoin = championship.registrationMode === 'EASY_JOIN';
  if (
    championship.checkinEnabled &&
    isCheckinVisible &&
    (isEasyJoin || subscription.status === 'joined')
  ) {
    return <Checkin championshipId={championshipId} />;
  }
  const isUpcoming = getMacroStatus(championship.status) === 'upcoming';
  return isUpcoming && !isEasyJoin ? <SchedulingMatches championshipId={championshipId} /> : null;
}
