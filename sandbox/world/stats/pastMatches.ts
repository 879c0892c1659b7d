/*
 * Fills the world with finished matches that look as if they were played before the start. A
 * player's ID selects a group, and the group's matches for all seasons are created together on the
 * first request, because every match needs opponents from the same group. Each match is first
 * scheduled with its teams, scores and fields, and then finished with a past time. Group, game and
 * evening seed the shuffling, and the match's ID seeds its result, so the history doesn't depend
 * on which group is requested first.
 */
import {SeededRandom} from '../../drawing/SeededRandom';
import {
  EDGE_CASE_PLAYERS,
  GAMES,
  getCrowdIds,
  getCrowdNumber,
  getPlayerId,
  makeId,
  PLAYERS,
  type StoryGame,
} from '../story';
import {getMaps} from '../votes';
import type {World} from '../world';

/** This player has played only one match, which was in the first game. */
export const ONE_MATCH_PLAYER = getPlayerId('Bixby');

/** The number of generated players in a group. It is divisible by the match size of every game. */
const GROUP_SIZE = 80;
const HOUR = 3_600_000;

const SEASONS: {game: StoryGame; evenings: number; hoursApart: number}[] = [
  {game: GAMES.siege, evenings: 48, hoursApart: 41},
  {game: GAMES.drift, evenings: 14, hoursApart: 103},
  {game: GAMES.pubgMobile, evenings: 24, hoursApart: 67},
];

const REGULARS = PLAYERS.map(({id}) => id).filter(
  id => id !== getPlayerId(EDGE_CASE_PLAYERS.empty) && id !== ONE_MATCH_PLAYER,
);

const chunk = <T>(list: T[], size: number): T[][] =>
  Array.from({length: Math.floor(list.length / size)}, (_, i) =>
    list.slice(i * size, (i + 1) * size),
  );

const shuffle = <T>(list: T[], random: SeededRandom): T[] =>
  list
    .map(item => ({item, order: random.between(0, 1)}))
    .sort((a, b) => a.order - b.order)
    .map(({item}) => item);

/**
 * Creates the matches from before the sandbox started. Players only met within their group, so that
 * a group's matches can be created when one of its players is first requested.
 */
export class PastMatches {
  private readonly start: number;
  /**
   * Guards against creating a group twice, which would schedule the same match IDs again.
   */
  private readonly createdGroups = new Set<number>();

  constructor(private readonly world: World) {
    this.start = world.now();
  }

  ensureCreated(id: string): void {
    // Runs on every call, even if the group's matches exist already.
    for (const {tournament} of this.world.tournaments.getPlayerEntries(id)) tournament.activate();
    const number = getCrowdNumber(id);
    const group = number === undefined ? 0 : 1 + Math.floor(number / GROUP_SIZE);
    if (this.createdGroups.has(group)) return;
    this.createdGroups.add(group);
    this.addGroupMatches(group);
  }

  /** Group 0 consists of the named players, and all others of generated ones. */
  private addGroupMatches(group: number): void {
    const memberIds = group ? getCrowdIds(GROUP_SIZE, (group - 1) * GROUP_SIZE) : REGULARS;
    let count = 0;
    for (const {game, evenings, hoursApart} of SEASONS) {
      for (let evening = 1; evening <= evenings; evening++) {
        const random = new SeededRandom(`${group}/${game.id}/${evening}`);
        const playerIds = shuffle(memberIds, random);
        // Put at the front, the player is sure to be in the first match and not among those left
        // over. The shuffled list is a copy, so later evenings don't include them.
        if (group === 0 && count === 0) playerIds.unshift(ONE_MATCH_PLAYER);
        const time = this.start - (evening - random.between(0, 0.8)) * hoursApart * HOUR;
        for (const players of chunk(playerIds, game.teamSize * game.factions)) {
          // Each group has 0x10000 numbers of its own. A generated group uses 384 + 560 + 120 =
          // 1064 of them, so IDs of different groups can't collide.
          this.addMatch(makeId(90, group * 0x10000 + ++count), game, players, Math.round(time));
        }
      }
    }
  }

  private addMatch(id: string, game: StoryGame, players: string[], finishedAt: number): void {
    const {matches, pictures} = this.world;
    // The winner is drawn first, then the map, then the losing scores. An additional draw before
    // any of these would change the results of existing matches.
    const random = new SeededRandom(id);
    const rosters = chunk(players, game.teamSize);
    const winner = Math.floor(random.between(0, rosters.length));
    const getLosingScore = (i: number) =>
      game.mode === 'ffa'
        ? 3 * ((i - winner + rosters.length) % rosters.length)
        : Math.floor(random.between(2, 12));
    const winningScore = game.mode === 'ffa' ? 3 * rosters.length : 13;
    const entities = getMaps(pictures);
    const voting = {
      voted_entity_types: ['map'],
      map: {pick: [random.pick(entities).guid], entities},
    };
    // The match is scheduled 36 minutes before it finishes.
    const schedule = new Date(finishedAt - 0.6 * HOUR).toISOString();
    matches.schedule({
      id,
      mode: game,
      teams: rosters.map((roster, i) => {
        const {id: leader, nickname, avatar} = this.world.getPlayer(roster[0] ?? '');
        const name = game.teamSize > 1 ? `team_${nickname}` : nickname;
        return {id: `${id}-${i + 1}`, name, avatar, type: 'mix', leader, roster};
      }),
      scores: rosters.map((_, i) => (i === winner ? winningScore : getLosingScore(i))),
      fields: {
        entity: {id: makeId(91, 1), type: 'matchmaking'},
        entityCustom: {},
        region: 'EU',
        calculateElo: true,
        schedule,
        createdAt: schedule,
        ...(game.maps.length > 0 && {voting}),
      },
    });
    matches.finish(id, finishedAt);
  }
}
