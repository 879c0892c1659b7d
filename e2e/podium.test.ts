import {readFileSync} from 'node:fs';
import {getPlayerId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import {FROZEN_DELAYS} from '../tests/stageMatch';
import {openAppAs, openRoute, press, sandbox, see, seeNoMore, tap} from './setup';

test('a player plays the final, sees the results and downloads the summary card', async () => {
  const {world, control} = sandbox;
  const tournament = world.tournaments.get(TOURNAMENTS.nightOpen.id);
  Object.assign(tournament.seed, {
    joined: 2,
    hasCheckIn: false,
    teams: [TEAMS.fiveAlive, TEAMS.paperTigers],
  });
  Object.assign(world.matches.delays, FROZEN_DELAYS);
  const page = await openAppAs('demo');
  await openRoute(page, 'Championship', {id: tournament.id});
  await see(page, 'Upcoming');

  // The tab "Matches" appears when an event announces that the tournament has started.
  while (tournament.status !== 'started') tournament.advance();
  await tap(page, 'Matches');
  await see(page, 'Nothing to show at the moment');
  await press(page, 'Upcoming');
  await see(page, 'VS');

  // If the results can't be loaded, the page must offer a retry instead of looking empty.
  control.addFault({path: '/championships-results', status: 400});
  await tap(page, 'Standings');
  await press(page, 'Retry');
  await see(page, 'To be decided');

  await tap(page, 'Matches');
  await tap(page, 'VS');
  const matchId = tournament.play?.currentMatches[0]?.id ?? '';
  await see(page, /^\d\d:\d\d$/);
  while (world.matches.advance(matchId) !== 'READY');
  await see(page, 'Ready');
  world.matches.advance(matchId);
  await page
    .getByRole('button', {name: /^(Close|Back)$/})
    .filter({visible: true})
    .first()
    .click();

  await tap(page, 'Standings');
  await see(page, 'To be decided');
  world.matches.finish(matchId);
  await seeNoMore(page, 'To be decided');
  await see(page, 'Finished');

  // Show only the player's own matches. The list then contains the final with its score.
  await tap(page, 'Matches');
  await press(page, 'Filter');
  await page.getByRole('switch').click();
  await press(page, 'Apply filters');
  await see(page, '1');

  await tap(page, 'View Progress Summary');
  const hasWon =
    tournament.play?.placementGroups[0]?.entries[0] ===
    tournament.entries.findByPlayer(getPlayerId('demo'));
  await see(page, hasWon ? '1st' : '2nd');
  const saved = page.waitForEvent('download');
  await press(page, 'Share');
  const picture = readFileSync(await (await saved).path());

  expect(picture.toString('latin1', 1, 4)).toBe('PNG');
  const [width, height] = [picture.readUInt32BE(16), picture.readUInt32BE(20)];
  expect(height / width).toBeGreaterThan(1.4);
  // Check that the picture contains the game's art. Without it, the file would be much smaller.
  expect(picture.length).toBeGreaterThan(0.3 * width * height);
});
