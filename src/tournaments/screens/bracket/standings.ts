import type {Ranking, RankingsPage} from '#/hubs/data/leaderboards/types';
import type {RoundMatch} from '#/tournaments/data/rounds/types';

/** Those matches of a round whose standing has arrived, each with it. */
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

/** The user's row of a standing; their own ranking, which is read apart, only where it has none. */
export const findOwnRow = (rankings: readonly Ranking[], userId = '', ownRanking?: Ranking) =>
  rankings.find(
    ({placement}) => placement?.entity_id === (ownRanking?.placement?.entity_id ?? userId),
  ) ?? ownRanking;

/** The first three of a match; the user in the place of the third, if they are further down. */
export function chooseTopRows(rankings: readonly Ranking[], ownRanking?: Ranking): Ranking[] {
  const isBelow = ownRanking && rankings.length > 3 && (ownRanking.position ?? 0) > 3;
  return isBelow ? [...rankings.slice(0, 2), ownRanking] : rankings.slice(0, 3);
}
