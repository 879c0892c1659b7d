/*
 * Runs the simulated platform through whole stories, such as a captains' match or a tournament,
 * and checks the state in which its services end up. A test builds its own `World`, so nothing
 * carries over to the next one. Time is faked: `World.now` reads `Date.now` and `World.setTimer`
 * uses `setTimeout`, so advancing Jest's clock moves both the time that the services see and the
 * steps they have scheduled. Where time doesn't matter, tests drive matches, votes and tournaments
 * by direct calls instead.
 */
import {stageSubstitution} from '../../tests/stageMatch';
import {SIDES} from './captainPick';
import type {Player} from './players';
import type {Queue} from './queues';
import {GAMES, getCrowdIds, getPlayerId, HUBS, TEAMS, TOURNAMENTS} from './story';
import type {TournamentEntry} from './tournaments/entries';
import {getMapId, Vote} from './votes';
import {World} from './world';

// The fake clock must be in place before a test creates its `World`, because timers set earlier
// would run in real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('scripted captains pick, vote and report until the match is over', () => {
  const world = new World();
  const {matches, queues, demoPlayer} = world;
  const id = matches.create(queues.captainsQueue, [demoPlayer]);
  // Moves on by one second at a time, for at most 3600 steps or one simulated hour, and stops as
  // soon as the state is reached. A single long jump could skip a state that doesn't last.
  const waitFor = (state: string) => {
    for (let s = 0; s < 3600 && matches.get(id).state !== state; s++)
      jest.advanceTimersByTime(1000);
    expect(matches.get(id).state).toBe(state);
  };
  matches.accept(id, demoPlayer.id);
  // The order matters, since each wait goes on from where the last one stopped.
  for (const state of ['CAPTAIN_PICK', 'VOTING', 'READY', 'MANUAL_RESULT']) waitFor(state);
  expect(matches.getFactions(id)?.map(({playerIds}) => playerIds.length)).toEqual([3, 3]);
  // A set drops duplicates, so a size of 3 proves that three different maps were picked.
  expect(new Set(matches.getVote(id).result.map.pick).size).toBe(3);

  // One map lost by 2:13 doesn't settle the match, but two do, so the first proposal throws and
  // the second is accepted.
  const lost = {faction1: {score: 2}, faction2: {score: 13}};
  expect(() => matches.proposeResult(id, demoPlayer.id, [lost])).toThrow('decide no match');
  matches.proposeResult(id, demoPlayer.id, [lost, lost]);
  expect(() => matches.reviewResult(id, demoPlayer.id, true)).toThrow('No result waits');
  // No further call confirms the result. The passing of the report delay has to finish the match.
  jest.advanceTimersByTime(matches.delays.report);
  expect(matches.get(id)).toMatchObject({state: 'FINISHED', summaryResults: {winner: 'faction2'}});
});

test('players without a place in a full match get the next one', () => {
  const world = new World();
  const {matches, queues} = world;
  const ids = getCrowdIds(10);
  for (const [i, id] of ids.entries())
    queues.join(world.getPlayer(id), queues.captainsQueue, i === 9 ? 1000 : 5000);
  jest.advanceTimersByTime(1000);
  // The first match has six places. One goes to the tenth player, who joined with 1000, and five
  // go to those who joined first, so indexes 5 to 8 are left over.
  expect(ids.filter(id => matches.isPlaying(id))).toEqual([...ids.slice(0, 5), ids[9]]);
  // Brings the total to 5000 ms, the value with which the four remaining players joined.
  jest.advanceTimersByTime(4000);
  for (const id of ids)
    expect(matches.getPlayerIds(matches.findCurrentMatchId(id) as string)).toContain(id);
});

test('a substitute gets the match when selected, and friends in a queue can still rejoin it', () => {
  const world = new World();
  const {matches, queues, logins, demoPlayer} = world;
  const memberIds = TEAMS.fiveAlive.memberIds;
  const substituteId = memberIds.at(-1) as string;
  for (const id of [demoPlayer.id, substituteId]) logins.issueTokens(id);
  const {matchId} = stageSubstitution(world);
  expect(matches.isPlaying(substituteId)).toBe(false);
  const [friendId = '', otherId = ''] = getCrowdIds(2);
  for (const id of [substituteId, friendId, otherId])
    queues.join(world.getPlayer(id), queues.captainsQueue);
  // Leaving out the second member makes room for the last one, who is the substitute.
  const roster = memberIds.filter(id => id !== memberIds[1]);
  matches.setLineUp(matchId, demoPlayer.id, {team: 'faction1', roster});
  expect(matches.isPlaying(substituteId)).toBe(true);

  const queueMatchId = queues.findMatch(queues.captainsQueue) ?? '';
  // The substitute accepts too, despite the place just gained in the other match. Once the third
  // player cancels, the friend's queue status must still list only one player.
  for (const id of [substituteId, friendId]) matches.accept(queueMatchId, id);
  matches.cancel(queueMatchId, otherId);
  expect(queues.getPlayerStatus(friendId).players).toHaveLength(1);
});

test('maps are played in the order in which they were picked', () => {
  // With three maps to pick, captains drop while more than four maps are open or picked. Of five
  // maps, one drop leaves four, and the other three turns are picks.
  const vote = new Vote('m', {faction1: ['a'], faction2: ['b']}, 1000, new World(), 3);
  for (const [i, [player, action, entity]] of [
    ['a', 'drop', 1] as const,
    ['b', 'pick', 4] as const,
    ['a', 'pick', 0] as const,
    ['b', 'pick', 3] as const,
  ].entries())
    vote.cast(player, {ticket: 0, round: i + 1, action, entity});
  // Indexes refer to the full list and don't shift after a drop. The picks 4, 0, 3 aren't in list
  // order, so a result sorted by position would fail.
  expect(vote.result.map.pick).toEqual([4, 0, 3].map(i => getMapId(GAMES.siege.maps[i] ?? '')));
});

test('winning a match raises the Elo, and losing a match lowers it', () => {
  const {matches, queues, stats, players} = new World();
  const [winner, loser] = [...players.values()] as [Player, Player];
  const getRatings = () =>
    [winner, loser].map(player => Number(stats.getStatsByMatch(player, GAMES.drift.id)[0]?.elo));
  const [winnerElo = 0, loserElo = 0] = getRatings();
  const [queue] = queues.getQueuesByEntity(HUBS.pitLane.id) as [Queue];
  const id = matches.create(queue, [winner, loser]);
  matches.finish(id);
  expect(getRatings()).toEqual([winnerElo + 25, loserElo - 25]);
  // Deleting the match must also take back the 25 points that it moved.
  matches.delete(id);
  expect(getRatings()).toEqual([winnerElo, loserElo]);
});

test('tournaments do not change the Elo', () => {
  const {tournaments, players} = new World();
  const getRatings = () =>
    [...players.values()].map(({games}) => games[GAMES.siege.id]?.zelvan_elo);
  const ratings = getRatings();
  const tournament = tournaments.get(TOURNAMENTS.winterCup.id);
  while (tournament.status !== 'finished') tournament.advance();
  expect(getRatings()).toEqual(ratings);
});

test('the match history has the same scores as the matches', () => {
  const world = new World();
  const {stats, demoPlayer} = world;
  const countWins = (side: string, rounds: {winner?: string}[] = []) =>
    rounds.filter(({winner}) => winner === side).length;
  const duels = stats.getPlayerMatches(demoPlayer, {games: [GAMES.siege.id]});
  // Without this check, an empty history would pass, as the loop below would compare nothing.
  expect(duels.length).toBeGreaterThan(9);
  for (const match of duels) {
    const {results} = stats.toHistoryRecord(match);
    const score = Object.fromEntries(SIDES.map(side => [side, {score: countWins(side, results)}]));
    expect(match.record.summaryResults?.factions).toEqual(score);
  }
});

test('a tournament starts relative to the first request for it, not to the start of the sandbox', () => {
  const world = new World();
  // Lets a day pass before `get` activates the tournament. A start counted from the creation of
  // the world could already be over by now.
  jest.advanceTimersByTime(24 * 3_600_000);
  const {start, status} = world.tournaments.get(TOURNAMENTS.winterCup.id);
  expect(status).toBe('checkin');
  expect(start - world.now()).toBeGreaterThan(30 * 60_000);
});

test('a tournament waits until its signed-in players have checked in', () => {
  const {logins, demoPlayer, tournaments} = new World();
  logins.issueTokens(demoPlayer.id);
  const tournament = tournaments.get(TOURNAMENTS.winterCup.id);
  jest.advanceTimersByTime(5 * 3_600_000);
  expect(tournament.status).toBe('checkin');
  // The same entry object is read again at the end, so check-in and start must update it in place.
  const entry = tournament.entries.findByPlayer(demoPlayer.id) as TournamentEntry;
  tournament.entries.checkIn(entry, demoPlayer);
  jest.advanceTimersByTime(3_600_000);
  expect([tournament.status, entry.status]).toEqual(['started', 'playing']);
});

test('a leader who hands over their team becomes an officer', () => {
  const {teams, demoPlayer} = new World();
  const team = teams.get(TEAMS.fiveAlive.id);
  teams.setRole(team, getPlayerId('Jun'), 'leader');
  expect(team).toMatchObject({
    leader: getPlayerId('Jun'),
    officers: expect.arrayContaining([demoPlayer.id]),
  });
});

test('disbands a temporary team after its tournament, but keeps the name in the results', () => {
  const world = new World();
  const {tournaments, teams} = world;
  const tournament = tournaments.get(TOURNAMENTS.nightOpen.id);
  const entry = tournament.entries.joinAsTeam(getCrowdIds(tournament.mode.teamSize, 2000));
  // The name is read while the team still exists, to compare it with the profile after the team is
  // gone.
  const {name} = teams.get(entry.teamId);
  while (tournament.status !== 'finished') tournament.advance();
  // The captain can still save the team for ten minutes.
  expect(teams.find(entry.teamId)).toBeDefined();
  jest.advanceTimersByTime(600_000);
  expect(teams.find(entry.teamId)).toBeUndefined();
  expect(tournament.entries.getProfile(entry)).toMatchObject({name, type: 'mix'});
});
