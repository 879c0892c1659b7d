import {Refusal} from '#sandbox/http';
import type {Format, Pace} from '#sandbox/world/matches';
import {GAMES, HUBS, makeId, playerId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import type {World} from '#sandbox/world/world';

const NEVER = 3_000_000;
/** Nothing happens unless somebody does it. */
export const STILL = {
  substitution: NEVER,
  vote: NEVER,
  configure: NEVER,
  connect: NEVER,
  play: NEVER,
  report: NEVER,
  voteTurn: 118_000,
};

const staged = new WeakMap<World, number>();

/** Counted in each world, so that the same doings give the same ids. */
function nextId(world: World): string {
  const count = (staged.get(world) ?? 0) + 1;
  staged.set(world, count);
  return makeId(4, 0x1000 + count);
}

interface Staging {
  mode?: Format;
  /** The first two lead their teams. */
  captains?: Parameters<typeof playerId>[0][];
}

/** Brings a match to a state, without a queue or a check-in. Its captains must have signed in. */
export function stageMatch(
  world: World,
  state: string,
  {mode = world.queues.formatOf(world.queues.captains), captains = ['demo', 'Jun']}: Staging = {},
): string {
  if (!mode) throw new Error('No such mode');
  const id = nextId(world);
  const leaders = captains.map(playerId);
  const others = [...world.players.keys()].filter(other => !leaders.includes(other)).reverse();
  const teams = Array.from({length: mode.factions}, (_, i) => {
    const leader = leaders[i] ?? (others.shift() as string);
    const {nickname, avatar} = world.player(leader);
    const roster = [leader, ...others.splice(0, mode.teamSize - 1)];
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
    entity: {id: HUBS.captainsTable.id, type: 'hub'},
    schedule: new Date(world.now()).toISOString(),
  };
  world.matches.schedule({id, mode, teams, fields, scores: teams.map((_, i) => 13 - i)});
  if (state !== 'SCHEDULED') world.matches.begin(id, STILL);
  for (let now = world.matches.get(id).state; now !== state; now = world.matches.advance(id)) {
    if (now === 'FINISHED') throw new Refusal(409, 'not_now', `The match is never ${state}`);
  }
  return id;
}

/** A match in which the demo player may bring in the substitute of their team. */
export function stageSubstitution(world: World, pace: Partial<Pace> = STILL) {
  const championshipId = TOURNAMENTS.autumnClash.id;
  const matchId = nextId(world);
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
  world.matches.begin(matchId, pace);
  return {championshipId, matchId};
}
