import {Refusal} from '../http';
import {firstMembersOf, type Hub} from './hubs';
import {crowdNumberOf, makeId} from './story';
import type {World} from './world';

interface Score {
  played: number;
  won: number;
}

interface Board {
  record: {
    id: string;
    leaderboard_name: string;
    leaderboard_type: 'hub_general' | 'hub_season' | 'event';
    status: 'UPCOMING' | 'ONGOING' | 'FINISHED';
    season?: number;
  };
  scores: Map<string, Score>;
}

const KINDS: Omit<Board['record'], 'id'>[] = [
  {leaderboard_type: 'hub_general', leaderboard_name: 'All time', status: 'ONGOING'},
  {leaderboard_type: 'hub_season', leaderboard_name: 'Season 1', status: 'FINISHED', season: 1},
  {leaderboard_type: 'hub_season', leaderboard_name: 'Season 2', status: 'FINISHED', season: 2},
  {leaderboard_type: 'hub_season', leaderboard_name: 'Season 3', status: 'ONGOING', season: 3},
  {leaderboard_type: 'event', leaderboard_name: 'Weekend ladder', status: 'ONGOING'},
  {leaderboard_type: 'event', leaderboard_name: 'Harvest sprint', status: 'FINISHED'},
  {leaderboard_type: 'event', leaderboard_name: 'Midnight marathon', status: 'UPCOMING'},
];

const PRIZES = [
  {type: 'CUSTOM', name: 'Headset'},
  {type: 'POINTS', zelvan_points: 2500},
  {type: 'POINTS', zelvan_points: 1000},
];

const pointsOf = ({played, won}: Score) => 3 * won + (played - won);

/** What a member has played before the sandbox began: the same at every start. */
function pastScore(playerId: string, nth: number): Score {
  const number =
    Number.parseInt(playerId.slice(-4), 16) + (crowdNumberOf(playerId) === undefined ? 0 : 41);
  const played = (1 + ((number * 37 + nth * 11) % 29)) * (nth === 0 ? 6 : 1);
  return {played, won: Math.round(played * (0.3 + ((number * 13 + nth * 7) % 45) / 100))};
}

/** The leaderboards of hubs. Every match of a hub counts in those that are under way. */
export class HubLeaderboards {
  private readonly byHub = new Map<string, Board[]>();

  constructor(private readonly world: World) {}

  /** Made when first asked for. A hub in which too few have played has only an empty general one. */
  of(hub: Hub): Board[] {
    const hasPast = hub.crowd > 0;
    const boards =
      this.byHub.get(hub.id) ??
      KINDS.slice(0, hasPast ? undefined : 1).map((kind, nth) => {
        const players = hasPast && kind.status !== 'UPCOMING' ? firstMembersOf(hub) : [];
        return {
          record: {...kind, id: makeId(31, this.world.hubs.all.indexOf(hub) * 16 + nth)},
          scores: new Map(players.map(id => [id, pastScore(id, nth)])),
        };
      });
    this.byHub.set(hub.id, boards);
    return boards;
  }

  /** By its id, else by its type; a season that isn't named is the latest. */
  choose(hub: Hub, query: URLSearchParams): Board {
    const id = query.get('leaderboardId');
    const season = Number(query.get('season'));
    const board = [...this.of(hub)]
      .reverse()
      .find(({record}) =>
        id
          ? record.id === id
          : record.leaderboard_type === (query.get('leaderboardType') ?? 'hub_general') &&
            (!season || record.season === season),
      );
    if (!board) throw new Refusal(404, 'leaderboard_not_found', 'No such leaderboard');
    return board;
  }

  /** The ids of the ranked players, the best first. */
  order({scores}: Board): string[] {
    return [...scores].sort(([, a], [, b]) => pointsOf(b) - pointsOf(a)).map(([id]) => id);
  }

  ranking(hub: Hub, {record, scores}: Board, playerId: string, position: number) {
    const score = scores.get(playerId) ?? {played: 0, won: 0};
    const player = this.world.findPlayer(playerId);
    const prize = record.leaderboard_type !== 'hub_general' && PRIZES[position - 1];
    return {
      id: `${record.id}-${playerId}`,
      leaderboard_id: record.id,
      position,
      ...score,
      points: pointsOf(score),
      prizes: prize ? [prize] : [],
      placement: {
        entity_id: playerId,
        entity_name: player?.nickname,
        entity_avatar: player?.avatar,
        entity_skill_level: player?.games[hub.game]?.skill_level,
      },
    };
  }

  countMatch(hub: Hub, playerIds: string[], winnerIds: string[]): void {
    const open = this.of(hub).filter(({record}) => record.status === 'ONGOING');
    for (const id of playerIds.filter(id => hub.members.has(id))) {
      for (const {scores} of open) {
        const {played = 0, won = 0} = scores.get(id) ?? {};
        scores.set(id, {played: played + 1, won: won + Number(winnerIds.includes(id))});
      }
    }
  }
}
