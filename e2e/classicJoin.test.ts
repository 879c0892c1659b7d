/*
 * Takes players through joining and leaving tournaments with a premade team or in the solo queue,
 * and through the errors that can stop them. The tests press the same buttons as a player, and
 * change the simulated tournament directly for what other players or the server would do. The
 * first test is one long sequence, in which later steps depend on the roster and the entry that
 * earlier steps have left. The others share `joinSolo`, and check after an error that the player
 * can go on.
 */
import type {Page} from 'playwright-core';
import {openAppAs, press, sandbox, see, seeButton, seeNoMore, tap} from './setup';
import {failNextRequest, openTournament, toggleCheckbox} from './tournamentActions';

test('a captain joins with a premade team, changes the roster, leaves and gives feedback', async () => {
  const page = await openAppAs('demo');
  const tournament = await openTournament(page, 'Premade Masters');
  await press(page, 'Join tournament');
  await press(page, 'Team');
  await tap(page, 'Five Alive');
  await tap(page, 'Player 1');
  for (const nickname of ['Mirelle', 'Tarkin_9', 'Ostrava', 'Jun'])
    await toggleCheckbox(page, nickname);
  // Four players were ticked, but the counter shows five, because one place of the roster was
  // already taken.
  await see(page, '5/5');
  await press(page, 'Save');
  // Only one POST fails, so the first attempt must not show the player as joined, and the same
  // button works after going back.
  failNextRequest('POST');
  await press(page, 'Join tournament');
  await see(page, 'Not now');
  expect(await page.getByText('Joined', {exact: true}).count()).toBe(0);
  await press(page, 'Back');
  await press(page, 'Join tournament');
  await see(page, 'Joined');
  expect(
    tournament.entries.findByPlayer(sandbox.world.getPlayerByNickname('Jun').id)?.roster,
  ).toHaveLength(5);
  // The sandbox records all kinds of requests, some without a body. The roster tells the join
  // request apart from them.
  const joinRequest = sandbox.control.requests.find(({body}) => body?.roster);
  expect(joinRequest?.method).toBe('POST');
  expect(joinRequest?.body).not.toHaveProperty('coaches');

  await press(page, 'Manage');
  await page.getByText('Empty').filter({visible: true}).first().click();
  await toggleCheckbox(page, 'kilo.byte');
  await press(page, 'Save');
  await seeNoMore(page, '1/2');
  await see(page, 'kilo.byte');

  // A player who leaves the team during the selection must not be added again when it is saved.
  const {entries} = tournament;
  const leaveEntry = (nickname: string) => {
    const player = sandbox.world.getPlayerByNickname(nickname);
    const entry = entries.findByPlayer(player.id);
    if (entry) entries.removePlayer(entry, player, player.id);
  };
  leaveEntry('Jun');
  await tap(page, 'Player 1');
  await toggleCheckbox(page, 'Jun');
  await see(page, '5/5');
  leaveEntry('Ostrava');
  // The saved line-up shrinks from five to four without Jun, and to three without Ostrava. Jun was
  // ticked again but not saved, so a counter of 4/5 would mean that the old tick had survived the
  // update.
  await see(page, '3/5');
  await press(page, 'Back');
  await press(page, 'Back');

  failNextRequest('DELETE');
  await press(page, 'Leave tournament');
  await press(page, 'Leave');
  await see(page, 'Something went wrong.');
  // The failed attempt has to close the dialog, because the second attempt starts again from the
  // button below it.
  await seeNoMore(page, 'Leave this tournament');
  await press(page, 'Leave tournament');
  await press(page, 'Leave');
  await see(page, 'You have been successfully removed');
  await tap(page, 'Poor experience');
  await press(page, 'Send feedback');
  await seeButton(page, 'Join tournament');
});

/**
 * Stops after the choice of the solo mode, because what follows differs: a queue to confirm or an
 * error message.
 */
async function joinSolo(page: Page) {
  await press(page, 'Join tournament');
  await press(page, 'solo');
}

test('a player joins the solo queue, leaves it, joins again and gets a team', async () => {
  const page = await openAppAs('Harrow');
  const {queue} = await openTournament(page, 'Lone Wolves');
  // The long `wave` delay keeps teams from being formed on their own, so that `proposeTeams` below
  // decides the moment. This changes the object that the queue itself uses. Without a queue, the
  // values would go to a temporary object and have no effect.
  Object.assign(queue?.delays ?? {}, {wave: 3_600_000, accept: 0, answer: 118_000});
  await joinSolo(page);
  await press(page, 'Queue');
  await see(page, 'Joined queue');
  await see(page, /^Team matchmaking in /);
  await press(page, 'Leave queue');
  await joinSolo(page);
  await press(page, 'Queue');
  await seeButton(page, 'Leave queue');
  // Call this only once the button shows that the player is in the queue, or the proposal would
  // come without them.
  queue?.proposeTeams();
  await press(page, 'Accept');
  await seeButton(page, 'Leave tournament');
});

test('each reason for a rejected join has its own error message, and the player can continue', async () => {
  const page = await openAppAs('demo');
  const expectedErrors: [string, string | RegExp][] = [
    ['Top Floor', /does not have the skill level/],
    ['Prairie Open', 'Player with wrong game region'],
    ['Copa do Brasil', /is not from a country/],

    ['Signed and Sealed', 'The following users need to verify their email: demo.'],
  ];
  for (const [name, errorText] of expectedErrors) {
    await openTournament(page, name);
    await joinSolo(page);
    await see(page, 'Solo');
    await see(page, errorText);
    await press(page, 'Back');
    await seeButton(page, 'Join tournament');
  }

  await openTournament(page, 'Veterans’ Night');
  await see(page, 'Restricted content');

  const tournament = await openTournament(page, 'Hairpin Sprint');
  // Only POST requests are cut off. Others on the same path fall back to the usual handling, so
  // the tournament itself still loads.
  await page.route('**/subscription/*', route =>
    route.request().method() === 'POST' ? route.abort() : route.fallback(),
  );
  await joinSolo(page);
  await see(page, 'Internet connection lost');
  // While this route is active, no join request gets through, and the next error could never come
  // from the tournament.
  await page.unroute('**/subscription/*');
  await press(page, 'Back');
  // Simulate that another player takes the last slot.
  tournament.seed.slots = tournament.entryCount;
  await joinSolo(page);
  await see(page, 'Tournament full');

  const newcomer = await openAppAs('newcomer');
  await openTournament(newcomer, 'Night Open');
  await press(newcomer, 'Join tournament');
  await see(newcomer, /^You must register .+ to play this tournament\.$/);
});
