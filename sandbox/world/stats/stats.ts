import type {Player} from '../players';
import type {World} from '../world';
import {PastMatches} from './pastMatches';
import {type FinishedMatch, getPlayedMapId, getScoreboard, type PlayerStats} from './scoreboard';
import {computeStats, getStatDefinitions, MAP_SEGMENT, MAP_STAT} from './statDefinitions';

const ELO_STEP = 25;

const hasPlayer = ({teams}: FinishedMatch['record'], playerId: string) =>
  Object.values(teams).some(({roster}) => roster.some(({id}) => id === playerId));

const getFinishTime = ({record}: FinishedMatch) => Date.parse(`${record.finishedAt}`);

/** Everything here is worked out from the finished matches, so it adds up and is never behind. */
export class Stats {
  private readonly pastMatches: PastMatches;

  constructor(private readonly world: World) {
    this.pastMatches = new PastMatches(world);
  }

  /** The latest first. */
  getPlayerMatches(
    {id}: Player,
    {games = [] as string[], from = 0, to = Number.POSITIVE_INFINITY} = {},
  ): FinishedMatch[] {
    this.pastMatches.ensureCreated(id);
    return this.world.matches
      .getFinishedMatches(
        record => (games.length === 0 || games.includes(record.game)) && hasPlayer(record, id),
      )
      .filter(match => getFinishTime(match) >= from && getFinishTime(match) <= to);
  }

  getCompetitionMatches(competitionId: string, playerId?: string | null): FinishedMatch[] {
    this.world.tournaments
      .getAllTournaments()
      .find(({id}) => id === competitionId)
      ?.activate();
    return this.world.matches.getFinishedMatches(
      record => record.entity.id === competitionId && (!playerId || hasPlayer(record, playerId)),
    );
  }

  getCareer(player: Player, game: string) {
    const {careerStatGroup, hasMaps} = getStatDefinitions(game);
    const playedMatches = this.getStatsOfPlayer(player, game);
    const maps = [...new Set(playedMatches.flatMap(({match}) => getPlayedMapId(match) ?? []))];
    const getStatsOnMap = (map: string) =>
      playedMatches
        .filter(({match}) => getPlayedMapId(match) === map)
        .map(({line: playerStats}) => playerStats);
    const mapSegment = {
      _id: {segmentId: MAP_SEGMENT, gameMode: playedMatches[0]?.match.mode.modeName},
      segments: Object.fromEntries(
        maps.map(map => [map, computeStats(careerStatGroup, getStatsOnMap(map))]),
      ),
    };
    return {
      lifetime: computeStats(
        careerStatGroup,
        playedMatches.map(({line: playerStats}) => playerStats),
      ),
      segments: hasMaps && maps.length > 0 ? [mapSegment] : [],
    };
  }

  /** The ratings are traced back from the present one. */
  getStatsByMatch(player: Player, game: string) {
    let rating = player.games[game]?.zelvan_elo ?? 1000;
    return this.getStatsOfPlayer(player, game).map(({match, line: playerStats}) => {
      const elo = String(rating);
      rating -= playerStats.place <= match.mode.factions / 2 ? ELO_STEP : -ELO_STEP;
      return {
        _id: {matchId: match.record.id, playerId: player.id},
        created_at: getFinishTime(match),
        elo,
        [MAP_STAT]: getPlayedMapId(match),
        ...computeStats(getStatDefinitions(game).playerStatGroup, playerStats),
      };
    });
  }

  /** None before the match is over. */
  getRounds(matchId: string) {
    return this.world.matches
      .getFinishedMatches(({id}) => id === matchId)
      .map(match => {
        const {sideStatGroup, playerStatGroup} = getStatDefinitions(match.record.game);
        return {
          game: match.record.game,
          matchRound: '1',
          gameMode: match.mode.modeName,
          [MAP_STAT]: getPlayedMapId(match),
          teams: getScoreboard(match).map(side => ({
            teamId: side.teamId,
            ...computeStats(sideStatGroup, side),
            players: side.players.map(playerStats => ({
              playerId: playerStats.playerId,
              nickname: playerStats.nickname,
              ...computeStats(playerStatGroup, playerStats),
            })),
          })),
        };
      });
  }

  /** As the history service tells of a match. */
  toHistoryRecord(match: FinishedMatch) {
    const {id: matchId, game, teams, finishedAt, entity} = match.record;
    const sides = getScoreboard(match);
    const winner = sides.find(({players}) => players[0]?.isWin)?.faction;
    const results = match.record.results?.map(round => ({
      winner: round.winner,
      factions: Object.fromEntries(
        sides.map(({faction, place, players}) => [
          faction,
          {
            // Of a free-for-all this service gives the place.
            score: match.mode.mode === 'ffa' ? place : round.factions[faction]?.score,
            players: players.map(({playerId, kills}) => ({id: playerId, data: {kills}})),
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

  private getStatsOfPlayer(
    player: Player,
    game: string,
  ): {match: FinishedMatch; line: PlayerStats}[] {
    return this.getPlayerMatches(player, {games: [game]}).flatMap(match =>
      getScoreboard(match)
        .flatMap(({players}) => players)
        .filter(({playerId}) => playerId === player.id)
        .map(playerStats => ({match, line: playerStats})),
    );
  }
}
