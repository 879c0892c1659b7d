import type {Player} from '../players';
import type {World} from '../world';
import {Past} from './past';
import {type Line, mapOf, type Played, scoreboardOf} from './scoreboard';
import {fill, MAP_SEGMENT, MAP_STAT, sheetOf} from './sheets';

const ELO_STEP = 25;

const isIn = ({teams}: Played['record'], playerId: string) =>
  Object.values(teams).some(({roster}) => roster.some(({id}) => id === playerId));

const finishOf = ({record}: Played) => Date.parse(`${record.finishedAt}`);

/** Everything here is worked out from the finished matches, so it adds up and is never behind. */
export class Stats {
  private readonly past: Past;

  constructor(private readonly world: World) {
    this.past = new Past(world);
  }

  /** The latest first. */
  matchesOf(
    {id}: Player,
    {games = [] as string[], from = 0, to = Number.POSITIVE_INFINITY} = {},
  ): Played[] {
    this.past.recall(id);
    return this.world.matches
      .finished(record => (games.length === 0 || games.includes(record.game)) && isIn(record, id))
      .filter(match => finishOf(match) >= from && finishOf(match) <= to);
  }

  matchesIn(competitionId: string, playerId?: string | null): Played[] {
    this.world.tournaments
      .all()
      .find(({id}) => id === competitionId)
      ?.wake();
    return this.world.matches.finished(
      record => record.entity.id === competitionId && (!playerId || isIn(record, playerId)),
    );
  }

  career(player: Player, game: string) {
    const {ofCareer, hasMaps} = sheetOf(game);
    const played = this.linesOf(player, game);
    const maps = [...new Set(played.flatMap(({match}) => mapOf(match) ?? []))];
    const onMap = (map: string) =>
      played.filter(({match}) => mapOf(match) === map).map(({line}) => line);
    const byMap = {
      _id: {segmentId: MAP_SEGMENT, gameMode: played[0]?.match.mode.modeName},
      segments: Object.fromEntries(maps.map(map => [map, fill(ofCareer, onMap(map))])),
    };
    return {
      lifetime: fill(
        ofCareer,
        played.map(({line}) => line),
      ),
      segments: hasMaps && maps.length > 0 ? [byMap] : [],
    };
  }

  /** The ratings are traced back from the present one. */
  byMatch(player: Player, game: string) {
    let rating = player.games[game]?.zelvan_elo ?? 1000;
    return this.linesOf(player, game).map(({match, line}) => {
      const elo = String(rating);
      rating -= line.place <= match.mode.factions / 2 ? ELO_STEP : -ELO_STEP;
      return {
        _id: {matchId: match.record.id, playerId: player.id},
        created_at: finishOf(match),
        elo,
        [MAP_STAT]: mapOf(match),
        ...fill(sheetOf(game).ofPlayer, line),
      };
    });
  }

  /** None before the match is over. */
  rounds(matchId: string) {
    return this.world.matches
      .finished(({id}) => id === matchId)
      .map(match => {
        const {ofSide, ofPlayer} = sheetOf(match.record.game);
        return {
          game: match.record.game,
          matchRound: '1',
          gameMode: match.mode.modeName,
          [MAP_STAT]: mapOf(match),
          teams: scoreboardOf(match).map(side => ({
            teamId: side.teamId,
            ...fill(ofSide, side),
            players: side.lines.map(line => ({
              playerId: line.playerId,
              nickname: line.nickname,
              ...fill(ofPlayer, line),
            })),
          })),
        };
      });
  }

  /** As the history service tells of a match. */
  historyRecord(match: Played) {
    const {id: matchId, game, teams, finishedAt, entity} = match.record;
    const sides = scoreboardOf(match);
    const winner = sides.find(({lines}) => lines[0]?.isWin)?.faction;
    const results = match.record.results?.map(round => ({
      winner: round.winner,
      factions: Object.fromEntries(
        sides.map(({faction, place, lines}) => [
          faction,
          {
            // Of a free-for-all this service gives the place.
            score: match.mode.mode === 'ffa' ? place : round.factions[faction]?.score,
            players: lines.map(({playerId, kills}) => ({id: playerId, data: {kills}})),
          },
        ]),
      ),
    }));
    return {
      matchId,
      game,
      finishedAt,
      winner,
      teams,
      state: 'finished',
      competitionId: entity.id,
      gameModeLabel: {en: match.mode.modeName},
      gameModeType: match.mode.mode,
      faction1: teams.faction1,
      faction2: teams.faction2,
      faction1Nickname: teams.faction1.name,
      faction2Nickname: teams.faction2.name,
      results,
    };
  }

  private linesOf(player: Player, game: string): {match: Played; line: Line}[] {
    return this.matchesOf(player, {games: [game]}).flatMap(match =>
      scoreboardOf(match)
        .flatMap(({lines}) => lines)
        .filter(({playerId}) => playerId === player.id)
        .map(line => ({match, line})),
    );
  }
}
