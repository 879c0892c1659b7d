/*
 * Plays a match, joins a tournament and chats while the realtime connection is down, so the app
 * can learn of changes only through its own requests. The sandbox is prepared before the app
 * opens. After that, the test acts partly through the page and partly in `sandbox.world`, in place
 * of other players and the game, and waits until the page shows the result.
 */
import type {Page} from 'playwright-core';
import {getPlayerId, HUBS} from '#sandbox/world/story';
import type {TournamentEntry} from '#sandbox/world/tournaments/entries';
import {endsBeforeTimeout, winTwoRounds} from './pageActions';
import {openApp, openMenu, openRoute, press, sandbox, see, seeButton, signIn} from './setup';
import {openTournament} from './tournamentActions';

/**
 * As milliseconds, this is 50 minutes, five times the 600,000 that a browser test may take, so
 * such a delay can't end during the test.
 */
const NEVER = 3_000_000;

async function sendMessage(page: Page, text: string) {
  await page.getByRole('textbox', {name: /^Message /}).fill(text);
  await press(page, 'Send');
}

test('a player can play a match, join a tournament and chat without any realtime events', async () => {
  const {world, control} = sandbox;
  control.enableMinimalMode(1);
  // Comes before `openApp`, so that the app has no working connection from the start.
  control.realtime.dropConnections(Number.POSITIVE_INFINITY);
  // Without scripted players, the only reply in the chat is the one that the test sends itself.
  world.chats.scriptedPlayers.isEnabled = false;
  world.hubs.join(world.hubs.get(HUBS.pubgMobileCommunity.id), world.demoPlayer);
  Object.assign(world.matches.delays, {
    ...{search: 200, accept: 50, vote: 200, configure: 200, report: 200},
    ...{checkIn: 118_000, voteTurn: NEVER, connect: NEVER, play: NEVER, reportTurn: NEVER},
  });
  const page = await openApp();
  page.on('dialog', dialog => dialog.accept());
  await signIn(page);
  await openMenu(page);
  await see(page, 'demo');

  await openRoute(page, 'Hub', {id: HUBS.pubgMobileCommunity.id});
  await page.getByTestId('queueButton').click();
  await page
    .getByRole('button', {name: /^Accept/})
    .last()
    .click();
  await press(page, 'Go to matchroom');
  const matchId = world.matches.findCurrentMatchId(getPlayerId('demo')) ?? '';
  // Matches the buttons of both stages, picking players and voting. Locators search anew at each
  // click, so one definition serves every turn, and `disabled: false` leaves out buttons that
  // can't be pressed now.
  const openButtons = page
    .getByRole('button', {name: /^Pick, /, disabled: false})
    .or(page.getByTestId(/^row-/).getByRole('button', {disabled: false}));
  // Asks the sandbox for the state, not the page, which may lag behind without realtime events.
  while (['CAPTAIN_PICK', 'VOTING'].includes(world.matches.get(matchId).state)) {
    // Use a short timeout, because the turn may end before the press.
    await endsBeforeTimeout(openButtons.first().click({timeout: 3000}));
  }
  await seeButton(page, 'Open the game');

  // Simulate the game, which players play outside the app.
  world.matches.advance(matchId);
  // `connect` and `play` last for `NEVER`, so the match wouldn't move on without these calls.
  world.matches.advance(matchId);
  await winTwoRounds(page);

  const jun = getPlayerId('Jun');
  const {entries} = await openTournament(page, 'Night Open');
  await press(page, 'Join tournament');
  await press(page, 'Manage team');
  // Needs the entry that "Join tournament" has created. Jun is added behind the app's back, so the
  // open page must find him by itself.
  entries.addPlayer(
    entries.findByPlayer(getPlayerId('demo')) as TournamentEntry,
    world.getPlayer(jun),
  );
  await page.getByRole('button', {name: 'Jun'}).waitFor();
  await page.getByText('Close', {exact: true}).click();

  await openRoute(page, 'Messages', {channelId: jun, channelType: 'USER'});
  await sendMessage(page, 'Are you there?');
  // Sent as Jun, directly in the sandbox. The text differs from the player's own message, so
  // seeing it proves that the reply arrived.
  world.chats.sendMessage(jun, {id: getPlayerId('demo'), isRoom: false}, {body: 'Always'});
  await see(page, 'Always');
});
