/*
 * Renders the scoreboard from a store that already holds the stats and the game's config, and
 * checks that a player is listed although the round has no set number.
 */
import {screen} from '@testing-library/react-native';
import {rootReducer} from '#/app/rootReducer';
import {getGameStatsConfig} from '#/stats/data/config/requests';
import {getMatchStats} from '#/stats/data/matchStats/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {MatchroomScoreboard} from './MatchroomScoreboard';

test('shows the stats of a match whose set numbers are null', () => {
  const players = [{playerId: 'a', nickname: 'Ada', kills: '7'}];
  const round = {game: 'g', matchRound: '1', setNumber: null, teams: [{teamId: 't', players}]};
  const match_result = {items: ['kills'], sortKey: {type: 'integer'}};
  const config = {id: 'g', mapping: {}, grouping: {match_result, team_result_summary: []}};
  const [match, game] = [{matchId: 'm'}, {gameId: 'g'}];
  // The ids come from the same arguments as the actions below, so each result is filed under its
  // own match or game.
  const matchId = getMatchStats.getRequestIdAndPagination(match).requestId;
  const gameId = getGameStatsConfig.getRequestIdAndPagination(game).requestId;
  // Replaying the actions through the real reducer builds the state without relying on its
  // internal shape.
  const state = [
    getMatchStats.request(matchId, match),
    getMatchStats.success(matchId, [round] as never, match),
    getGameStatsConfig.request(gameId, game),
    getGameStatsConfig.success(gameId, config, game),
  ].reduce(rootReducer, rootReducer(undefined, {type: 'begin'}));
  renderInApp(<MatchroomScoreboard matchId="m" />, {state});
  expect(screen.getByText('Ada')).toBeOnTheScreen();
});
