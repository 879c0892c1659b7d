import type {Page} from 'playwright-core';
import {openAs, press, sandbox, see, seeButton, seeNoMore, tap} from './phone';
import {failNext, openTournament, tick} from './tournaments';

test('a captain joins with a premade team and its roster, leaves and is asked why', async () => {
  const page = await openAs('demo');
  const cup = await openTournament(page, 'Premade Masters');
  await press(page, 'Join tournament');
  await press(page, 'Team');
  await tap(page, 'Five Alive');
  await tap(page, 'Player 1');
  for (const nickname of ['Mirelle', 'Tarkin_9', 'Ostrava', 'Jun']) await tick(page, nickname);
  await see(page, '5/5');
  await press(page, 'Save');
  failNext('POST');
  await press(page, 'Join tournament');
  await see(page, 'Not now');
  expect(await page.getByText('Joined', {exact: true}).count()).toBe(0);
  await press(page, 'Back');
  await press(page, 'Join tournament');
  await see(page, 'Joined');
  expect(cup.entries.of(sandbox.world.playerNamed('Jun').id)?.roster).toHaveLength(5);
  const joining = sandbox.control.calls.find(({body}) => body?.roster);
  expect(joining?.method).toBe('POST');
  expect(joining?.body).not.toHaveProperty('coaches');

  await press(page, 'Manage');
  await page.getByText('Empty').filter({visible: true}).first().click();
  await tick(page, 'kilo.byte');
  await press(page, 'Save');
  await seeNoMore(page, '1/2');
  await see(page, 'kilo.byte');

  // Who leaves while the players are chosen doesn't come in again with them.
  const {entries} = cup;
  const leave = (nickname: string) => {
    const one = sandbox.world.playerNamed(nickname);
    const entry = entries.of(one.id);
    if (entry) entries.removePlayer(entry, one, one.id);
  };
  leave('Jun');
  await tap(page, 'Player 1');
  await tick(page, 'Jun');
  await see(page, '5/5');
  leave('Ostrava');
  await see(page, '3/5');
  await press(page, 'Back');
  await press(page, 'Back');

  failNext('DELETE');
  await press(page, 'Leave tournament');
  await press(page, 'Leave');
  await see(page, 'Something went wrong.');
  await seeNoMore(page, 'Leave this tournament');
  await press(page, 'Leave tournament');
  await press(page, 'Leave');
  await see(page, 'You have been successfully removed');
  await tap(page, 'Poor experience');
  await press(page, 'Send feedback');
  await seeButton(page, 'Join tournament');
});

async function joinSolo(page: Page) {
  await press(page, 'Join tournament');
  await press(page, 'solo');
}

test('a player waits in the solo queue, leaves it, and is given a team at the second try', async () => {
  const page = await openAs('Harrow');
  const {queue} = await openTournament(page, 'Lone Wolves');
  Object.assign(queue?.pace ?? {}, {wave: 3_600_000, accept: 0, answer: 118_000});
  await joinSolo(page);
  await press(page, 'Queue');
  await see(page, 'Joined queue');
  await see(page, /^Team matchmaking in /);
  await press(page, 'Leave queue');
  await joinSolo(page);
  await press(page, 'Queue');
  await seeButton(page, 'Leave queue');
  queue?.wave();
  await press(page, 'Accept');
  await seeButton(page, 'Leave tournament');
});

test('every refusal has its own words, and the player can go on', async () => {
  const page = await openAs('demo');
  const refusals: [string, string | RegExp][] = [
    ['Top Floor', /does not have the skill level/],
    ['Prairie Open', 'Player with wrong game region'],
    ['Copa do Brasil', /is not from a country/],

    ['Signed and Sealed', 'The following users need to verify their email: demo.'],
  ];
  for (const [name, words] of refusals) {
    await openTournament(page, name);
    await joinSolo(page);
    await see(page, 'Solo');
    await see(page, words);
    await press(page, 'Back');
    await seeButton(page, 'Join tournament');
  }

  await openTournament(page, 'Veterans’ Night');
  await see(page, 'Restricted content');

  const cup = await openTournament(page, 'Hairpin Sprint');
  await page.route('**/subscription/*', route =>
    route.request().method() === 'POST' ? route.abort() : route.fallback(),
  );
  await joinSolo(page);
  await see(page, 'Internet connection lost');
  await page.unroute('**/subscription/*');
  await press(page, 'Back');
  // Somebody else was quicker.
  cup.seed.slots = cup.count;
  await joinSolo(page);
  await see(page, 'Tournament full');

  const newcomer = await openAs('newcomer');
  await openTournament(newcomer, 'Night Open');
  await press(newcomer, 'Join tournament');
  await see(newcomer, /^You must register .+ to play this tournament\.$/);
});
