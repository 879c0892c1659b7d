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

/** The first three of a match; the user in the place of the third, if they are further down. */
export function chooseTopRows(rankings: readonly Ranking[], own?: Ranking): Ranking[] {
  const isBelow = own && rankings.length > 3 && (own.position ?? 0) > 3;
  return isBelow ? [...rankings.slice(0, 2), own] : rankings.slice(0, 3);
}
