import type {Ranking, RankingsPage} from '#/hubs/data/leaderboards/types';
import type {RoundMatch} from '#/tournaments/data/rounds/types';

/** Pairs the matches of a round with their standings. Matches without a standing are left out. */
export const pairWithStandings = (
  matches: readonly RoundMatch[] | null | undefined,
  standings: readonly RankingsPage[] = [],
) =>
  (matches ?? []).flatMap(match => {
    const standing = standings.find(
      ({leaderboard}) => leaderboard?.bracket_placement === match.bracketPlacement,
    );
    return standing ? {match, standing} : [];
  });

/**
 * Returns the user's row in the rankings. If the rankings don't contain the user, returns
 * `ownRanking`, which was loaded separately.
 */
export const findOwnRow = (rankings: readonly Ranking[], userId = '', ownRanking?: Ranking) =>
  rankings.find(
    ({placement}) => placement?.entity_id === (ownRanking?.placement?.entity_id ?? userId),
  ) ?? ownRanking;

/** Returns the first three rows. If the user is further down, their row replaces the third. */
export function chooseTopRows(rankings: readonly Ranking[], ownRanking?: Ranking): Ranking[] {
  const isBelow = ownRanking && rankings.length > 3 && (ownRanking.position ?? 0) > 3;
  return isBelow ? [...rankings.slice(0, 2), ownRanking] : rankings.slice(0, 3);
}
