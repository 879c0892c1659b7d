import type {MatchConfiguration, Schedule} from '../championship/types';
import type {RoundConfiguration} from './types';

export interface ScheduleItem {
  roundNumber: number;
  /** In epoch milliseconds. 0 means as soon as possible. */
  date: number;
}

export const sortChampionshipSchedule = (schedule?: Schedule | null): ScheduleItem[] =>
  Object.entries(schedule ?? {})
    .flatMap(([key, entry]) =>
      entry ? {roundNumber: Number(key), date: Number(entry.date) || 0} : [],
    )
    .sort((a, b) => a.roundNumber - b.roundNumber);

/**
 * Returns the label for the number of games in a match, such as "Best of 3". Pass `group` if there
 * are several brackets, because each bracket numbers its own rounds.
 */
export function getBestOfByRound(
  {roundNumber, group}: {roundNumber: number; group?: number},
  configurations: readonly RoundConfiguration[],
  defaultConfiguration?: MatchConfiguration | null,
): string | undefined {
  const roundConfiguration = configurations.find(
    item => item.round === roundNumber && (group === undefined || item.group === group),
  );
  return (roundConfiguration?.matchConfiguration ?? defaultConfiguration)?.overview?.round?.label
    ?.en;
}
