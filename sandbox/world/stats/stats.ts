/*
 * Answers questions about finished matches: a player's history and career, a competition's
 * matches, scoreboards and ratings. Matches come from the world, and their stats are generated
 * again by getScoreboard whenever they are needed, which works because the match's ID is the seed.
 * Ratings are the exception: updateRatings changes the stored Elo on the players' accounts, and
 * getStatsByMatch works back from it. Both use getEloChange, so the rating history agrees with the
 * changes made.
 */
import type {Player} from '../players';
import type {World} from '../world';
import {PastMatches} from './pastMatches';
import {type FinishedMatch, getPlayedMapId, getScoreboard, type PlayerStats} from './scoreboard';
import {computeStats, getStatDefinitions, MAP_SEGMENT, MAP_STAT} from './statDefinitions';

const ELO_STEP = 25;

/** Only players in the better half of the teams gain Elo. Tournaments don't change it. */
function getEloChange({record, mode}: FinishedMatch, place: number): number {
  if (!record.calculateElo) return 0;
  // With 2 teams, place 1 gains and place 2 loses. With 8 teams, places 1 to 4 gain 25 and places
  // 5 to 8 lose 25.
  return place <= mode.factions / 2 ? ELO_STEP : -ELO_STEP;
}

const hasPlayer = ({teams}: FinishedMatch['record'], playerId: string) =>
  Object.values(teams).some(({roster}) => roster.some(({id}) => id === playerId));

/**
 * A missing finish time would give NaN, which fails both comparisons in getPlayerMatches, so such
 * a match would be left out.
 */
const getFinishTime = ({record}: FinishedMatch) => Date.parse(`${record.finishedAt}`);

/** Match history and statistics, computed on each request so that they always match the results. */
export class Stats {
  private readonly pastMatches: PastMatches;

  constructor(private readonly world: World) {
    this.pastMatches = new PastMatches(world);
  }

  /** Returns the player's finished matches, latest first. */
  getPlayerMatches(
    {id}: Player,
    {games = [] as string[], from = 0, to = Number.POSITIVE_INFINITY} = {},
  ): FinishedMatch[] {
    // Has to run before the query, which otherwise lacks the matches from before the start.
    this.pastMatches.ensureCreated(id);
    return this.world.matches
      .getFinishedMatches(
        record => (games.length === 0 || games.includes(record.game)) && hasPlayer(record, id),
      )
      .filter(match => getFinishTime(match) >= from && getFinishTime(match) <= to);
  }

  getCompetitionMatches(competitionId: string, playerId?: string | null): FinishedMatch[] {
    // Activates the tournament before its matches are read. An ID that belongs to no tournament,
    // such as a hub's, just skips this step.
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
    // Matches without a map yield an empty list, which flatMap removes, so the maps contain no
    // undefined.
    const maps = [...new Set(playedMatches.flatMap(({match}) => getPlayedMapId(match) ?? []))];
    const getStatsOnMap = (map: string) =>
      playedMatches
        .filter(({match}) => getPlayedMapId(match) === map)
        .map(({playerStats}) => playerStats);
    const mapSegment = {
      _id: {segmentId: MAP_SEGMENT, gameMode: playedMatches[0]?.match.mode.modeName},
      segments: Object.fromEntries(
        maps.map(map => [map, computeStats(careerStatGroup, getStatsOnMap(map))]),
      ),
    };
    // A player without matches still gets all lifetime stats, with numbers of 0, but no segments.
    return {
      lifetime: computeStats(
        careerStatGroup,
        playedMatches.map(({playerStats}) => playerStats),
      ),
      segments: hasMaps && maps.length > 0 ? [mapSegment] : [],
    };
  }

  /** Updates the ratings of all players after a match, or restores them if it is deleted. */
  updateRatings(match: FinishedMatch, {isDeleted = false} = {}): void {
    // The place decides the sign of the change, so a deletion restores the ratings only if the
    // match still has the results it was rated with.
    for (const {place, players} of getScoreboard(match)) {
      for (const {playerId} of players) {
        const account = this.world.getPlayer(playerId).games[match.record.game];
        const change = getEloChange(match, place);
        // Players without an account for this game are skipped.
        if (account) account.zelvan_elo += isDeleted ? -change : change;
      }
    }
  }

  /** Only the current rating is stored, so earlier ratings are computed backwards from it. */
  getStatsByMatch(player: Player, game: string) {
    let rating = player.games[game]?.zelvan_elo ?? 1000;
    // Depends on the latest match coming first. With a rating of 1050 and two wins, the latest
    // match shows 1050 and the one before it 1025, since each step takes back the change of the
    // match just handled.
    return this.getStatsOfPlayer(player, game).map(({match, playerStats}) => {
      const elo = String(rating);
      rating -= getEloChange(match, playerStats.place);
      return {
        _id: {matchId: match.record.id, playerId: player.id},
        created_at: getFinishTime(match),
        elo,
        [MAP_STAT]: getPlayedMapId(match),
        ...computeStats(getStatDefinitions(game).playerStatGroup, playerStats),
      };
    });
  }

  /** Returns the scoreboard of a match, or an empty list if the match isn't finished. */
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

  /** Converts a match to the match history service's format. */
  toHistoryRecord(match: FinishedMatch) {
    const {id: matchId, game, teams, finishedAt, entity} = match.record;
    const sides = getScoreboard(match);
    // All players of a side share the same isWin, so the first one is enough. Without a winning
    // side, the winner is undefined.
    const winner = sides.find(({players}) => players[0]?.isWin)?.faction;
    // The scoreboard has no kills by round, so each round repeats the player's kills of the whole
    // match.
    const results = match.record.results?.map(round => ({
      winner: round.winner,
      factions: Object.fromEntries(
        sides.map(({faction, place, players}) => [
          faction,
          {
            // For a free-for-all, this service sends the placement as the score.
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
  ): {match: FinishedMatch; playerStats: PlayerStats}[] {
    // Generates the full scoreboard before picking the player. Players draw from one random
    // sequence, and deaths depend on another side's kills, so a single player's stats can't be
    // computed alone.
    return this.getPlayerMatches(player, {games: [game]}).flatMap(match =>
      getScoreboard(match)
        .flatMap(({players}) => players)
        .filter(({playerId}) => playerId === player.id)
        .map(playerStats => ({match, playerStats})),
    );
  }
}
