import type {Page} from 'playwright-core';
import {GAMES, getPlayerId} from '#sandbox/world/story';
import {endsBeforeTimeout, repeatUntil, winTwoRounds} from './pageActions';
import {openAppAs, openMenu, press, sandbox, see, seeButton, seeNoMore, tap} from './setup';

const NEVER = 3_000_000;

async function sendMessage(page: Page, text: string) {
  await page
    .getByPlaceholder(/^Message /)
    .filter({visible: true})
    .last()
    .fill(text);
  await press(page, 'Send');
}

test('a player chooses a game, joins a hub, plays a match and opens a scoreboard', async () => {
  const {world} = sandbox;
  delete world.demoPlayer.games[GAMES.pubgMobile.id];
  // The sandbox's players act at once, but the match waits for the demo player as long as needed.
  Object.assign(world.matches.delays, {search: NEVER, accept: 50, vote: 200, report: 200});
  Object.assign(world.matches.delays, {
    checkIn: 118_000,
    voteTurn: NEVER,
    configure: 200,
    connect: NEVER,
    play: NEVER,
  });
  const page = await openAppAs();
  page.on('dialog', dialog => dialog.accept());
  await tap(page, GAMES.pubgMobile.name);
  await press(page, 'Play');

  // The player joins the hub automatically after linking the game.
  await see(page, 'Queue requirements');
  await press(page, 'Join hub');
  await page.getByLabel('Name in the game').fill('Demo');
  await page.getByLabel('Player number').fill('1234567');
  await press(page, 'Connect');
  await see(page, 'Game registered');
  await see(page, '12 queueing');

  // The page must also receive events while the queue is closed. Repeat each event, because the app
  // may not have subscribed yet.
  const {id} = world.queues.captainsQueue;
  for (const [openRows, shown] of [
    [false, 'This queue is currently closed'],
    [true, '12 queueing'],
  ] as const) {
    const emitQueueUpdate = () =>
      world.emit(`queue-${id}`, 'queue_updated', {entity: {id, open: openRows}});
    await repeatUntil(emitQueueUpdate, see(page, shown));
  }

  const queueButton = page.getByTestId('queueButton');
  await queueButton.click();
  await see(page, 'Finding match');
  // Wait, because the button ignores presses for a moment after it has changed.
  await page.waitForTimeout(1000);
  await queueButton.click();
  await seeNoMore(page, 'Finding match');
  await page.waitForTimeout(1000);
  world.matches.delays.search = 200;
  await queueButton.filter({hasText: 'Play'}).click();
  await page
    .getByRole('button', {name: /^Accept/})
    .last()
    .click();
  await press(page, 'Go to matchroom');

  for (const remainingPicks of [4, 2]) {
    const picks = page.getByRole('button', {name: /^Pick, /, disabled: false});
    await picks.nth(remainingPicks).waitFor({state: 'detached'});
    await picks.nth(remainingPicks - 1).click();
    await picks.nth(remainingPicks - 1).waitFor({state: 'detached'});
  }
  const matchId = world.matches.findCurrentMatchId(getPlayerId('demo')) ?? '';
  const connectButton = page.getByRole('button', {name: 'Open the game'});
  const openRows = page
    .getByTestId(/^row-/)
    .filter({has: page.getByRole('button', {disabled: false})});
  while (['CAPTAIN_PICK', 'VOTING'].includes(world.matches.get(matchId).state)) {
    // Use a short timeout, because the turn may end before the press.
    await endsBeforeTimeout(openRows.getByRole('button').first().click({timeout: 3000}));
  }
  // The game must start from the same window, because a new one would stay open and empty. Cancel the
  // start, because the browser's question whether to allow it would block the page.
  await page.evaluate(() => {
    const handleNavigation = (event: NavigateEvent) => {
      event.preventDefault();
      sessionStorage.setItem('startedGame', event.destination.url);
    };
    window.navigation.addEventListener('navigate', handleNavigation, {once: true});
  });
  await connectButton.click();
  await page.waitForFunction(() =>
    sessionStorage.getItem('startedGame')?.startsWith('pubgmobile:'),
  );

  await tap(page, 'Matchroom Chat');
  await tap(page, 'Team');
  await sendMessage(page, 'Rush the docks');
  await see(page, 'Rush the docks');
  await tap(page, 'Matchroom');
  await seeNoMore(page, 'Rush the docks');
  await page
    .getByTestId('chatBackdrop')
    .last()
    .click({position: {x: 20, y: 20}});

  // Simulate the game, which players play outside the app.
  world.matches.advance(matchId);
  world.matches.advance(matchId);
  await winTwoRounds(page);
  await press(page, 'Close');
  await seeButton(page, 'More');

  // Only matches whose result comes from the game have a scoreboard, so open an older match.
  await page.getByTestId('backButton').click();
  await seeButton(page, 'View Shop');
  await page.keyboard.press('Escape');
  await seeNoMore(page, 'View Shop');
  await openMenu(page);
  await tap(page, 'Matches');
  await page.getByTestId('card').filter({hasText: GAMES.siege.modeName}).first().click();
  await tap(page, 'Scoreboard');
  await page.getByTestId(/^Kills-demo-\d+$/).waitFor();
});
