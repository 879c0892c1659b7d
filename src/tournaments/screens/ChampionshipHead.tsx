import type {ByChampionship} from '#/tournaments/data/championship/types';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import {SchedulingMatches} from './SchedulingMatches';
import {TournamentImageHeader} from './TournamentImageHeader';
import {useChampionship} from './useChampionship';

type Props = ByChampionship & {scroll: ScrollAnimatedValue; isLoading: boolean};

/** All that stands above the tabs: what the tournament is, and where the user stands in it. */
export function ChampionshipHead({championshipId, scroll}: Props) {
  const championship = useChampionship(championshipId);
  const status = championship?.status;
  const isAhead = status && status !== 'started' && status !== 'finished';

  return (
    <>
      <TournamentImageHeader championshipId={championshipId} scroll={scroll} />
      {isAhead && <SchedulingMatches championshipId={championshipId} />}
    </>
  );
}
