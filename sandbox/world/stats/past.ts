/*
 * Builds a repeatable match history, one circle of players at a time. The first request for a
 * player maps the ID to a circle, shuffles that circle's members for each evening of each season
 * and cuts them into matches, which are scheduled in the world and finished at once with a date in
 * the past. Random choices are seeded with the circle, game and evening or with the match's ID, so
 * the order of requests doesn't change who meets whom.
 */
import {Dice} from '../../drawing/dice';
import {
  AWKWARD,
  crowdIds,
  crowdNumberOf,
  GAMES,
  makeId,
  PLAYERS,
  playerId,
  type StoryGame,
} from '../story';
import {mapsOf} from '../votes';
import type {World} from '../world';

/** Has played once, and only the first game. */
export const ONE_MATCH_PLAYER = playerId('Bixby');

/** The crowd meets in circles of so many: a number that fills the matches of every game. */
const CIRCLE = 80;
const HOUR = 3_600_000;

const SEASONS: {game: StoryGame; evenings: number; hoursApart: number}[] = [
  {game: GAMES.siege, evenings: 48, hoursApart: 41},
  {game: GAMES.drift, evenings: 14, hoursApart: 103},
  {game: GAMES.ember, evenings: 24, hoursApart: 67},
];

const REGULARS = PLAYERS.map(({id}) => id).filter(
  id => id !== playerId(AWKWARD.empty) && id !== ONE_MATCH_PLAYER,
);

/**
 * Drops an incomplete last part: 34 items cut by 10 give three lists, and four items are left out.
 */
const cut = <T>(list: T[], size: number): T[][] =>
  Array.from({length: Math.floor(list.length / size)}, (_, i) =>
    list.slice(i * size, (i + 1) * size),
  );

/**
 * What was played before the start, as ordinary matches. Players met within their circle, the named
 * ones in one of their own; a circle's matches are made when somebody first asks about one of them.
 */
export class Past {
  /**
   * Taken once, so that circles made later are dated from the same moment as earlier ones.
   */
  private readonly start = Date.now();
  private readonly made = new Set<number>();

  constructor(private readonly world: World) {}

  recall(id: string): void {
    for (const {tournament} of this.world.tournaments.of(id)) tournament.wake();
    const number = crowdNumberOf(id);
    // Crowd number 100 gives circle 2, whose members start at number 80. An ID without a crowd
    // number gives circle 0.
    const circle = number === undefined ? 0 : 1 + Math.floor(number / CIRCLE);
    if (this.made.has(circle)) return;
    this.made.add(circle);
    const members = circle ? crowdIds(CIRCLE, (circle - 1) * CIRCLE) : REGULARS;
    let count = 0;
    for (const {game, evenings, hoursApart} of SEASONS) {
      for (let evening = 1; evening <= evenings; evening++) {
        const dice = new Dice(`${circle}/${game.id}/${evening}`);
        const present = members
          .map(member => ({member, turn: dice.between(0, 1)}))
          .sort((a, b) => a.turn - b.turn)
          .map(({member}) => member);
        if (circle === 0 && count === 0) present.unshift(ONE_MATCH_PLAYER);
        // Evening 1 ends 0.2 to 1 intervals before the start and evening 2 ends 1.2 to 2, so
        // evenings keep their order.
        const at = this.start - (evening - dice.between(0, 0.8)) * hoursApart * HOUR;
        for (const players of cut(present, game.teamSize * game.factions)) {
          this.play(makeId(90, circle * 0x10000 + ++count), game, players, Math.round(at));
        }
      }
    }
  }

  private play(id: string, mode: StoryGame, players: string[], finishedAt: number): void {
    const {matches, pictures} = this.world;
    const dice = new Dice(id);
    const rosters = cut(players, mode.teamSize);
    const winner = Math.floor(dice.between(0, rosters.length));
    // In a free-for-all with 8 rosters and winner 2, roster 3 gets 3 points and roster 1 gets 21,
    // both below the winner's 24.
    const lost = (i: number) =>
      mode.mode === 'ffa'
        ? 3 * ((i - winner + rosters.length) % rosters.length)
        : Math.floor(dice.between(2, 12));
    const best = mode.mode === 'ffa' ? 3 * rosters.length : 13;
    const entities = mapsOf(pictures);
    const voting = {voted_entity_types: ['map'], map: {pick: [dice.pick(entities).guid], entities}};
    const schedule = new Date(finishedAt - 0.6 * HOUR).toISOString();
    matches.schedule({
      id,
      mode,
      teams: rosters.map((roster, i) => {
        const {id: leader, nickname, avatar} = this.world.player(roster[0] ?? '');
        const name = mode.teamSize > 1 ? `team_${nickname}` : nickname;
        return {id: `${id}-${i + 1}`, name, avatar, type: 'mix', leader, roster};
      }),
      scores: rosters.map((_, i) => (i === winner ? best : lost(i))),
      fields: {
        entity: {id: makeId(91, 1), type: 'matchmaking'},
        entityCustom: {},
        region: 'EU',
        calculateElo: true,
        schedule,
        createdAt: schedule,
        ...(mode.maps.length > 0 && {voting}),
      },
    });
    matches.finish(id, finishedAt);
  }
}
