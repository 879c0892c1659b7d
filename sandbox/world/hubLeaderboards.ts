/*
 * Keeps the leaderboards of each hub in memory, made from fixed templates when they are first
 * needed and changed afterwards by match results. A leaderboard is a descriptive record plus a map
 * from player ID to matches played and won. Points and ranks aren't stored but worked out from
 * that map on demand, so a new result only has to raise two counters.
 */
import {HttpError} from '../http';
import {getInitialMemberIds, type Hub} from './hubs';
import {getCrowdNumber, makeId} from './story';
import type {World} from './world';

interface MemberScore {
  played: number;
  won: number;
}

interface HubLeaderboard {
  record: {
    id: string;
    leaderboard_name: string;
    leaderboard_type: 'hub_general' | 'hub_season' | 'event';
    status: 'UPCOMING' | 'ONGOING' | 'FINISHED';
    season?: number;
  };
  scores: Map<string, MemberScore>;
}

const LEADERBOARD_TEMPLATES: Omit<HubLeaderboard['record'], 'id'>[] = [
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

/**
 * A win gives 3 points and a loss 1, so 10 matches with 4 wins make 12 + 6 = 18 points.
 */
const getPoints = ({played, won}: MemberScore) => 3 * won + (played - won);

/** Returns a member's score from before the sandbox started, which is the same at every start. */
function createPastScore(playerId: string, leaderboardIndex: number): MemberScore {
  const isGenerated = getCrowdNumber(playerId) !== undefined;
  const playerNumber = Number.parseInt(playerId.slice(-4), 16) + (isGenerated ? 41 : 0);
  // The first leaderboard covers all seasons, so its numbers are higher.
  const factor = leaderboardIndex === 0 ? 6 : 1;
  // Player number 10 on the first leaderboard gets (1 + 370 % 29) * 6 = 138 matches, a win rate of
  // 0.3 + 40 / 100 = 0.7 and so 97 wins. The rate stays between 0.30 and 0.74, which keeps the
  // wins from exceeding the matches.
  const played = (1 + ((playerNumber * 37 + leaderboardIndex * 11) % 29)) * factor;
  const winRate = 0.3 + ((playerNumber * 13 + leaderboardIndex * 7) % 45) / 100;
  return {played, won: Math.round(played * winRate)};
}

/** The leaderboards of hubs. Each match counts in all ongoing leaderboards of its hub. */
export class HubLeaderboards {
  private readonly leaderboardsByHub = new Map<string, HubLeaderboard[]>();

  constructor(private readonly world: World) {}

  /** Returns a hub's leaderboards. Hubs without generated members have only one, which is empty. */
  getLeaderboards(hub: Hub): HubLeaderboard[] {
    const existingLeaderboards = this.leaderboardsByHub.get(hub.id);
    if (existingLeaderboards) return existingLeaderboards;
    const hasPast = hub.crowd > 0;
    // IDs are numbered in blocks of 16 per hub, so the seven templates of one hub don't run into
    // the next hub's block. The hub must be the object from `allHubs`, because `indexOf` compares
    // by identity.
    const hubIndex = this.world.hubs.allHubs.indexOf(hub);
    const templates = hasPast ? LEADERBOARD_TEMPLATES : LEADERBOARD_TEMPLATES.slice(0, 1);
    const leaderboards = templates.map((template, index) => {
      // Scores start from the hub's initial members rather than its current ones, so joining or
      // leaving before the first call doesn't change them.
      const playerIds = hasPast && template.status !== 'UPCOMING' ? getInitialMemberIds(hub) : [];
      return {
        record: {...template, id: makeId(31, hubIndex * 16 + index)},
        scores: new Map(playerIds.map(id => [id, createPastScore(id, index)])),
      };
    });
    this.leaderboardsByHub.set(hub.id, leaderboards);
    return leaderboards;
  }

  /** Finds a leaderboard by ID, or by type and season. The default season is the latest one. */
  findLeaderboard(hub: Hub, query: URLSearchParams): HubLeaderboard {
    const id = query.get('leaderboardId');
    const type = query.get('leaderboardType') ?? 'hub_general';
    const season = Number(query.get('season'));
    // Searching from the end lets the last match win: without a season, type `hub_season` finds
    // season 3. A missing or non-numeric season becomes 0 or NaN, and both switch the season
    // filter off.
    const leaderboard = [...this.getLeaderboards(hub)].reverse().find(({record}) => {
      if (id) return record.id === id;
      return record.leaderboard_type === type && (!season || record.season === season);
    });
    if (!leaderboard) throw new HttpError(404, 'leaderboard_not_found', 'No such leaderboard');
    return leaderboard;
  }

  /** Returns the player IDs in order of their rank, best first. */
  getRankedPlayerIds({scores}: HubLeaderboard): string[] {
    // The sort is stable, so players with equal points stay in the order in which they entered the
    // map.
    return [...scores].sort(([, a], [, b]) => getPoints(b) - getPoints(a)).map(([id]) => id);
  }

  getRanking(hub: Hub, {record, scores}: HubLeaderboard, playerId: string, position: number) {
    const score = scores.get(playerId) ?? {played: 0, won: 0};
    const player = this.world.findPlayer(playerId);
    // Positions count from 1, so places 1 to 3 map to the three prizes and later places get none.
    const prize = record.leaderboard_type !== 'hub_general' && PRIZES[position - 1];
    return {
      id: `${record.id}-${playerId}`,
      leaderboard_id: record.id,
      position,
      ...score,
      points: getPoints(score),
      prizes: prize ? [prize] : [],
      placement: {
        entity_id: playerId,
        entity_name: player?.nickname,
        entity_avatar: player?.avatar,
        entity_skill_level: player?.games[hub.game]?.skill_level,
      },
    };
  }

  addMatchResult(hub: Hub, playerIds: string[], winnerIds: string[]): void {
    const ongoingLeaderboards = this.getLeaderboards(hub).filter(
      ({record}) => record.status === 'ONGOING',
    );
    // Players outside the hub are skipped, and a member without a score starts from zero. Anyone
    // in `playerIds` who isn't among the winners counts as having lost.
    for (const id of playerIds.filter(id => hub.members.has(id))) {
      for (const {scores} of ongoingLeaderboards) {
        const {played = 0, won = 0} = scores.get(id) ?? {};
        scores.set(id, {played: played + 1, won: won + Number(winnerIds.includes(id))});
      }
    }
  }
}
