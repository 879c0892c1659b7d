import {makeId} from '../story';
import type {World} from '../world';
import type {Entry} from './entries';
import {byPoints, pointsFor} from './formats';
import {type Bout, luck} from './play';
import type {Tournament} from './tournament';

/** A leaderboard's id tells its tournament, and its group or its match. */
const GROUPS_FROM = 0x8000;
const boardId = (tournament: Tournament, number: number) =>
  makeId(25, tournament.number * 0x10000 + number);

export const tournamentNumberOf = (leaderboardId: string): number =>
  Math.floor(Number.parseInt(leaderboardId.slice(-12), 16) / 0x10000);

/** A tournament's tables as the leaderboard service sends them: of each group, and of each match. */
export function standingsOf(world: World, tournament: Tournament) {
  const bouts = tournament.play?.bouts ?? [];
  const isFfa = tournament.mode.mode === 'ffa';

  function board(id: string, counted: Bout[], fields: object) {
    const played = counted.filter(({isOver}) => isOver);
    const ranking = (entry: Entry, i: number) => {
      const own = played.filter(({sides}) => sides.includes(entry));
      const won = own.filter(({sides}) => sides[0] === entry).length;
      const points = own.reduce(
        (sum, {sides}) => sum + pointsFor(sides.indexOf(entry), sides.length),
        0,
      );
      const face = tournament.entries.faceOf(entry);
      const prize = tournament.prizes.find(
        ({start_rank, end_rank}) => start_rank <= i + 1 && i < end_rank,
      );
      return {
        id: `${id}/${entry.id}`,
        leaderboard_id: id,
        position: i + 1,
        points,
        played: own.length,
        won,
        lost: own.length - won,
        prizes:
          prize?.zelvan_points && !('bracket_placement' in fields)
            ? [{type: 'POINTS', zelvan_points: prize.zelvan_points}]
            : [],
        ...(isFfa && {
          custom: {kills: own.length && luck(points + i, 6 * own.length), placement_points: points},
        }),
        placement: {
          entity_id: face.id,
          entity_name: face.name,
          entity_avatar: face.avatar,
          roster_ids: entry.roster,
          type: face.type === 'user' ? 'user' : 'team',
          entity_skill_level: world.player(entry.leader).games[tournament.seed.game]?.skill_level,
        },
      };
    };
    const rankings = byPoints([...new Set(counted.flatMap(({sides}) => sides))], played).map(
      ranking,
    );
    const leaderboard = {
      id,
      entity_id: tournament.id,
      size: rankings.length,
      leaderboard_mode: isFfa ? 'ffa' : 'classic',
      ...fields,
    };
    return {leaderboard, rankings};
  }

  const groups = () =>
    [...new Set(bouts.map(({group}) => group))].map(group =>
      board(
        boardId(tournament, GROUPS_FROM + group),
        bouts.filter(bout => bout.group === group),
        {group, round: null, leaderboard_name: `Group ${group}`},
      ),
    );
  const matches = (isWanted: (bout: Bout) => boolean = () => true) =>
    bouts.flatMap((bout, i) => {
      if (!isFfa || !isWanted(bout)) return [];
      const {group, round, placement, advancing} = bout;
      return board(boardId(tournament, i), [bout], {
        group,
        round,
        bracket_placement: placement,
        delimiter: advancing,
        leaderboard_name: `Round ${round}, match ${placement}`,
      });
    });
  return {groups, matches};
}
