/*
 * Pure lookups for the end of a tournament: a place among the first three, from results or a
 * table, and the prize for a place.
 */
import type {Ranking} from '#/hubs/data/leaderboards/types';
import type {Prize} from '#/tournaments/data/championship/types';
import type {ChampionshipResults} from '#/tournaments/data/results/types';

/** Returns the place of the user or their team if it is one of the first three placements. */
export function findTopThreePlace(
  results: ChampionshipResults = [],
  {userId, teamId}: {userId?: string; teamId?: string},
): number | undefined {
  const listedPlaces = results.flatMap(({bounds, placements}) =>
    placements.map(({id}) => ({id, place: bounds.left})),
  );
  // Entries are counted as well as places: of two participants sharing place 3, the second is the
  // fourth entry and finds nothing.
  return listedPlaces
    .slice(0, 3)
    .find(({id, place}) => place <= 3 && id && (id === userId || id === teamId))?.place;
}

/**
 * A ranking without a position counts as 4 and cannot match.
 */
export const getTopThreeUserRanking = (rankings: readonly Ranking[] | undefined, userId = '') =>
  rankings?.find(
    ({placement, position = 4}) => position <= 3 && placement?.roster_ids?.includes(userId),
  );

export const findPrize = (prizes: readonly Prize[] | null | undefined, position: number) =>
  prizes?.find(
    ({start_rank = 0, end_rank = start_rank}) => start_rank <= position && position <= end_rank,
  );
