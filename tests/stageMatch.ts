import {HttpError} from '#sandbox/http';
import type {MatchDelays, MatchFormat} from '#sandbox/world/matches';
import {GAMES, getPlayerId, HUBS, makeId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import type {World} from '#sandbox/world/world';

const NEVER = 3_000_000;
/** With these delays, a match doesn't change unless a player or a test does something. */
export const FROZEN_DELAYS = {
  substitution: NEVER,
  vote: NEVER,
  configure: NEVER,
  connect: NEVER,
  play: NEVER,
  report: NEVER,
  voteTurn: 118_000,
};

const stagedMatchCounts = new WeakMap<World, number>();

/**
 * Returns a new match id. The ids are counted for each world, so that the same steps always produce
 * the same ids.
 */
function getNextId(world: World): string {
  const count = (stagedMatchCounts.get(world) ?? 0) + 1;
  stagedMatchCounts.set(world, count);
  return makeId(4, 0x1000 + count);
}

interface StageOptions {
  id?: string;
  mode?: MatchFormat;
  /** The captain of each team. Missing captains are chosen from the other players. */
  captains?: Parameters<typeof getPlayerId>[0][];
}

/**
 * Creates a match and brings it to a state, without a queue or a check-in. The captains must have
 * signed in before.
 */
export function stageMatch(
  world: World,
  state: string,
  {
    id = getNextId(world),
    mode = world.queues.getFormat(world.queues.captainsQueue),
    captains = ['demo', 'Jun'],
  }: StageOptions = {},
): string {
  const captainIds = captains.map(getPlayerId);
  const otherPlayerIds = [...world.players.keys()]
    .filter(playerId => !captainIds.includes(playerId))
    .reverse();
  const teams = Array.from({length: mode.factions}, (_, i) => {
    const leader = captainIds[i] ?? (otherPlayerIds.shift() as string);
    const {nickname, avatar} = world.getPlayer(leader);
    const roster = [leader, ...otherPlayerIds.splice(0, mode.teamSize - 1)];
    return {
      id: `${id}-${i}`,
      name: `team_${nickname}`,
      type: 'mix' as const,
      avatar,
      leader,
      roster,
    };
  });
  const fields = {
    entity: {id: HUBS.pubgMobileCommunity.id, type: 'hub'},
    schedule: new Date(world.now()).toISOString(),
  };
  world.matches.schedule({id, mode, teams, fields, scores: teams.map((_, i) => 13 - i)});
  if (state !== 'SCHEDULED') world.matches.begin(id, FROZEN_DELAYS);
  for (
    let currentState = world.matches.get(id).state;
    currentState !== state;
    currentState = world.matches.advance(id)
  ) {
    if (currentState === 'FINISHED')
      throw new HttpError(409, 'not_now', `The match never reaches the state ${state}`);
  }
  return id;
}

/** Creates a match in which the demo player can bring their team's substitute into the game. */
export function stageSubstitution(world: World, delays: Partial<MatchDelays> = FROZEN_DELAYS) {
  const championshipId = TOURNAMENTS.autumnClash.id;
  const matchId = getNextId(world);
  const teams = [TEAMS.fiveAlive, TEAMS.paperTigers].map(({id, name, memberIds}) => ({
    id,
    name,
    type: 'premade' as const,
    leader: memberIds[0] as string,
    roster: memberIds.slice(0, 5),
    substitutes: memberIds.slice(5),
  }));
  const fields = {entity: {id: championshipId, type: 'championship'}};
  world.matches.schedule({id: matchId, mode: GAMES.siege, teams, fields, scores: [13, 9]});
  world.matches.begin(matchId, delays);
  return {championshipId, matchId};
}
