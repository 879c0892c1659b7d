/*
 * Stacks the tournament's image, one time-related panel and the join area. The championship and
 * the entry are read once here to choose that panel, while the children receive only the ID. The
 * check-in takes precedence over the start time, so the two never appear together.
 */
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {Checkin} from '#/tournaments/joining/checkin/Checkin';
import {useCheckin} from '#/tournaments/joining/checkin/useCheckin';
import {JoinArea} from '#/tournaments/joining/JoinArea';
import {useEntry} from '#/tournaments/joining/useEntry';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import {CongratulationsPanel} from './podium/CongratulationsPanel';
import {SchedulingMatches} from './SchedulingMatches';
import {TournamentImageHeader} from './TournamentImageHeader';

type Props = ByChampionship & {scroll: ScrollAnimatedValue; isLoading: boolean};

/** All that stands above the tabs: what the tournament is, and where the user stands in it. */
export function ChampionshipHead({championshipId, scroll, isLoading}: Props) {
  const {championship, subscription} = useEntry(championshipId);
  const status = championship?.status;
  // Stays falsy while the championship isn't loaded, so no start time appears before its status is
  // known.
  const isAhead = status && status !== 'started' && status !== 'finished';
  const isEasyJoin = championship?.registrationMode === 'EASY_JOIN';
  const {isCheckinVisible} = useCheckin({championship, subscription});
  // With "EASY_JOIN", the status of the entry doesn't matter here. In other modes it must be
  // "joined": an entry that is merely "registered" doesn't get the check-in, even if the
  // tournament has it enabled.
  const showsCheckin =
    isCheckinVisible &&
    championship?.checkinEnabled &&
    (isEasyJoin || subscription?.status === 'joined');

  return (
    <>
      <TournamentImageHeader championshipId={championshipId} scroll={scroll} />
      {showsCheckin ? (
        <Checkin championshipId={championshipId} />
      ) : (
        isAhead && !isEasyJoin && <SchedulingMatches championshipId={championshipId} />
      )}
      <JoinArea
        championshipId={championshipId}
        isLoading={isLoading}
        congratulations={<CongratulationsPanel championshipId={championshipId} />}
      />
    </>
  );
}
