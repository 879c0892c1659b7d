import {GAMES, getPlayerId} from '#sandbox/world/story';
import {
  openAppAs,
  openRoute,
  press,
  runSandboxCommand,
  sandbox,
  see,
  seeNoMore,
  tap,
} from './setup';

const BY_MATCH = '/stats/v1/stats/time/users';

test('stats open details of each map, and a graph that can compare players', async () => {
  const {world, control} = sandbox;
  const gameId = GAMES.siege.id;
  /** Returns the player's rating after each match, the latest first. */
  const getRatings = (nickname: string) =>
    world.stats
      .getStatsByMatch(world.getPlayerByNickname(nickname), gameId)
      .map(({elo}) => Number(elo).toLocaleString('en'));
  const page = await openAppAs();
  const openStats = (nickname: string, game = gameId) =>
    openRoute(page, 'GameStats', {nickname, gameId: game, label: 'Stats'});
  const graph = page.getByTestId('graph');
  const waitForFigure = (text = '') =>
    page.getByTestId('PerformanceGraph').getByRole('heading', {name: text, exact: true}).waitFor();
  const waitForPoints = (count: number) =>
    page.waitForFunction(
      wanted => document.querySelector('polyline')?.points.length === wanted,
      count,
    );

  await openStats('Mirelle');
  await page.getByTestId('gameStatsShowMoreMaps').click();
  await tap(page, 'Old Observatory');
  await see(page, 'Total Kills');

  await openStats('Mirelle');
  await tap(page, 'Elo');
  const ratings = getRatings('Mirelle');
  await waitForPoints(30);
  await waitForFigure(ratings[0]);
  await graph.hover({position: {x: 60, y: 100}});
  await page.mouse.down();
  const box = await graph.boundingBox();
  await page.mouse.move((box?.x ?? 0) + 2, (box?.y ?? 0) + 100, {steps: 6});
  await waitForFigure(ratings[29]);
  await page.mouse.up();
  await waitForFigure(ratings[0]);

  control.addFault({path: BY_MATCH, status: 400});
  await tap(page, 'All Matches');
  await press(page, 'Retry');
  await waitForPoints(ratings.length);

  await tap(page, 'Compare Elo');
  await page.getByRole('textbox').fill('Bixby');
  await tap(page, 'Bixby');
  await waitForFigure(getRatings('Bixby')[0]);
  // The other player has only one match, which the graph shows as a dot.
  await graph.locator('circle').waitFor();
  await waitForPoints(30);
  await press(page, 'Clear comparison');
  await seeNoMore(page, 'Bixby');

  // The graph must still show the first player if the other player's stats can't be loaded.
  control.addFault({path: `${BY_MATCH}/${getPlayerId('Ostrava')}`, status: 400});
  await tap(page, 'Compare Elo');
  await page.getByRole('textbox').fill('Ostrava');
  await tap(page, 'Ostrava');
  await see(page, 'Ostrava');
  await waitForPoints(30);
  await press(page, 'Clear comparison');

  // If stats can't be loaded, the page must not claim that there are none. The stats are requested
  // again after a press on "Retry" or a reconnect.
  const retryCases = [
    ['Harrow', () => press(page, 'Retry')],
    ['Jun', () => runSandboxCommand('realtime/drop', {downFor: 0})],
  ] as const;
  for (const [nickname, ask] of retryCases) {
    control.addFault({
      path: `/stats/v1/stats/users/${getPlayerId(nickname)}`,
      status: 400,
      times: 2,
    });
    await openStats(nickname);
    const retry = page.getByTestId('SummaryHolder').getByRole('button', {name: 'Retry'});
    await retry.waitFor();
    control.clearFaults();
    await ask();
    await retry.waitFor({state: 'detached'});
  }

  await openStats('newcomer');
  await see(page, 'No results');
  await tap(page, 'Elo');
  await waitForFigure('-');
  await openStats('Mirelle', GAMES.drift.id);
  await see(page, 'Best Lap (s)');
  await openStats('Mirelle', GAMES.pubgMobile.id);
  await see(page, 'Average Placement');
  const [latest] = world.stats.getStatsByMatch(
    world.getPlayerByNickname('Mirelle'),
    GAMES.pubgMobile.id,
  );
  const {e1: kills, e3: place} = latest as Record<string, unknown>;
  await see(page, `#${place} ${kills} Kills`);

  const guest = await openAppAs('newcomer');
  // For a game without stats, the service returns a 404. The page must not show this as an error.
  control.addFault({path: '/stats/v1/stats/configuration', status: 404});
  const configured = guest.waitForResponse(/stats\/configuration/);
  await openRoute(guest, 'GameStats', {nickname: 'Mirelle', gameId, label: 'Stats'});
  await configured;
  await see(guest, 'Recent results');
  expect(await guest.getByRole('button', {name: 'Retry'}).count()).toBe(0);
  await openRoute(guest, 'PerformanceGraph', {
    id: getPlayerId('Mirelle'),
    gameId,
    defaultStatId: 'elo',
    label: 'Elo',
  });
  await see(guest, /Premium subscription/);
});
