/*
 * Header and rows of the free-for-all table, whose three columns depend on the game, so both must
 * get the same one.
 */
import type {Ranking} from '#/hubs/data/leaderboards/types';
import {LeaderboardHeader, LeaderboardItem} from '#/hubs/leaderboard/LeaderboardTable';

type Props = {game?: string};

/** Whether players get points for their placement. Other games count kills and wins instead. */
const hasPlacementPoints = (game?: string) => game === 'pubgmobile' || game === 'pubgmobile-auto';

export const FFALeaderboardHeader = ({game}: Props) => (
  <LeaderboardHeader
    headerItems={hasPlacementPoints(game) ? ['E', 'Pl Pts', 'Pts'] : ['K', 'W', 'Pts']}
  />
);

export function FFALeaderboardItem({game, ranking}: Props & {ranking: Ranking}) {
  const {custom, won, points} = ranking;
  // Missing wins count as 0, but missing placement points stay undefined instead of looking like a
  // real score of 0.
  const secondValue = hasPlacementPoints(game) ? custom?.placement_points : (won ?? 0);
  return (
    <LeaderboardItem ranking={ranking} values={[custom?.kills ?? 0, secondValue, points ?? 0]} />
  );
}
