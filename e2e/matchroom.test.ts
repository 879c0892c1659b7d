import type {Page} from 'playwright-core';
import {GAMES, playerId} from '#sandbox/world/story';
import {stageMatch, stageSubstitution} from '../tests/matches';
import {
  loseAnswer,
  openAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  tap,
} from './phone';

const TEN_MINUTES_MS = 600_000;

const choose = (page: Page, name: string) =>
  page.getByTestId(`row-${name}`).getByRole('button').click();
const field = (page: Page, round: number, captain: string) =>
  page.getByLabel(`Round ${round}, team_${captain}`);

/** A list recycles its rows, so their order in the page says nothing. */
const seeFirstCardUnder = (page: Page, heading: string, ending: string) =>
  page.waitForFunction(
    ([title, text]) => {
      const topOf = (view: Element) => view.getBoundingClientRect().top;
      const isShown = (view: Element) => view.clientHeight > 0;
      const titles = [...document.querySelectorAll('[dir]')].filter(isShown);
      const start = titles.find(({textContent}) => textContent === title);
      const [first] = [...document.querySelectorAll('[data-testid=card]')]
        .filter(card => isShown(card) && start && topOf(card) > topOf(start))
        .sort((one, other) => topOf(one) - topOf(other));
      return first?.textContent?.endsWith(`${text}`);
    },
    [heading, ending],
  );

async function enter(page: Page, rounds: [demo: string, jun: string][]) {
  for (const [i, [demo, jun]] of rounds.entries()) {
    await field(page, i + 1, 'demo').fill(demo);
    await field(page, i + 1, 'Jun').fill(jun);
  }
}

test('two captains pick, ban, quarrel over the result and agree', async () => {
  const {world, control} = sandbox;
  const [demo, jun] = await Promise.all([
    openAs('demo'),
    openAs('Jun', {clockAheadMs: TEN_MINUTES_MS}),
  ]);
  const matchId = stageMatch(world, 'CAPTAIN_PICK');
  for (const page of [demo, jun]) {
    page.on('dialog', dialog => dialog.accept());
    await tap(page, 'Match voting');
  }

  await see(jun, /^0[01]:\d[1-9]$/);
  for (const page of [demo, jun, demo, jun]) {
    await see(page, `team_${page === demo ? 'demo' : 'Jun'} turn to pick`);
    await tap(page, 'Pick');
    await seeNoMore(page, `team_${page === demo ? 'demo' : 'Jun'} turn to pick`);
  }

  await choose(demo, 'Harbour');
  await choose(jun, 'Terraces');
  await choose(demo, 'Freight Yard');
  await see(jun, 'team_Jun turn to pick');
  await choose(jun, 'Saltworks');
  await see(demo, 'Configuring');
  await see(demo, 'Saltworks');
  world.matches.advance(matchId);
  await seeButton(jun, 'Open the game');
  await see(jun, /^0[34]:\d\d$/);
  world.matches.advance(matchId);
  world.matches.advance(matchId);

  await press(demo, 'Set result');
  await enter(demo, [
    ['13', '7'],
    ['13', '8'],
  ]);
  expect(await field(demo, 3, 'demo').isEditable()).toBe(false);
  await press(demo, 'Save for later');
  await press(demo, 'Set result');
  await field(demo, 2, 'Jun').fill('9');
  // A failed proposal keeps the scores.
  control.fail({path: '/match/v2/manual-result', status: 500});
  await press(demo, 'Submit Results');
  await see(demo, /^Something went wrong/);
  expect(await field(demo, 2, 'Jun').inputValue()).toBe('9');
  // One that has arrived counts, though its answer is lost.
  await demo.route('**/propose', loseAnswer);
  await press(demo, 'Submit Results');
  await seeNoMore(demo, 'Winner');
  await see(demo, 'Waiting for team_Jun to confirm results');

  // A dispute calls an admin, and says so when that fails.
  await press(jun, 'Review results');
  expect(await field(jun, 2, 'Jun').inputValue()).toBe('9');
  control.fail({method: 'POST', path: '/tickets/v1/ticket', status: 400});
  await press(jun, 'Dispute');
  await see(jun, 'Something went wrong.');
  await press(demo, 'Call admin');
  await see(demo, 'Waiting for admin');
  await seeButton(demo, 'Set result');

  // The score of a lost round is corrected, though the winner is known without it.
  await seeButton(jun, 'Submit Results');
  await enter(jun, [
    ['13', '7'],
    ['4', '13'],
    ['13', '11'],
  ]);
  await field(jun, 2, 'demo').fill('');
  await field(jun, 2, 'demo').fill('9');
  // The other captain has the form open, and no connection while this is proposed.
  await press(demo, 'Set result');
  await seeButton(demo, 'Save for later');
  await demo.context().setOffline(true);
  control.realtime.drop();
  await press(jun, 'Submit Results');
  await see(jun, 'Waiting for team_demo to confirm results');
  await demo.context().setOffline(false);
  await press(demo, 'Confirm results');
  for (const page of [demo, jun]) {
    await page.getByTestId('score').filter({hasText: '2 - 1'}).waitFor();
    await page.getByTestId('score').filter({hasText: '9 - 13'}).waitFor();
  }
});

test('a room from a link stays right through late pushes and a lost connection', async () => {
  const {world} = sandbox;
  const page = await openAs('Oona', {clockAheadMs: -TEN_MINUTES_MS});
  const matchId = stageMatch(world, 'VOTING', {mode: GAMES.siege, captains: ['Oona', 'Harrow']});
  await page.goto(`/?link=${encodeURIComponent(`${SANDBOX}/en/cs2/room/${matchId}`)}`);
  const firstTurn = structuredClone(world.matches.voteOf(matchId).record);
  await choose(page, 'Harbour');
  await see(page, 'team_Harrow turn to drop');

  // The ticket is pushed last: once it shows, the others have arrived.
  world.push(`democracy-${matchId}`, 'voting_update', {entity: firstTurn});
  world.push(`room_${matchId}`, 'match_state_update', {
    entity: {id: matchId, version: 1, state: 'SCHEDULED'},
  });
  page.once('dialog', dialog => dialog.accept());
  await press(page, 'Call admin');
  await see(page, 'Waiting for admin');
  await see(page, 'team_Harrow turn to drop');

  await page.context().setOffline(true);
  sandbox.control.realtime.drop();
  world.matches.advance(matchId);
  world.matches.advance(matchId);
  await page.context().setOffline(false);
  await seeButton(page, 'Connect');
  await see(page, /^0[34]:\d\d$/);

  world.matches.finish(matchId);
  await tap(page, 'Scoreboard');
  await page.getByTestId(/^Kills-Oona-\d+$/).waitFor();
  await press(page, 'Close');
  await openRoute(page, 'Matches');
  await page.getByTestId('card').first().click();
  await see(page, 'Scoreboard');
});

test('what the team writes is told before its chat was ever opened', async () => {
  const {world} = sandbox;
  world.chats.scripts.isOn = false;
  const page = await openAs('Oona');
  const matchId = stageMatch(world, 'VOTING', {mode: GAMES.siege, captains: ['Oona', 'Harrow']});
  const [{id = '', playerIds = []} = {}] = world.matches.factionsOf(matchId) ?? [];
  const room = {id: `team-${matchId}_${id}`, isRoom: true};
  const write = (body: string) => world.chats.post(playerIds[1] ?? '', room, {body});
  write('Before she was there');
  await openRoute(page, 'Matchroom', {matchId});
  const unread = (count: string) => page.getByTestId('chatUnread').getByText(count, {exact: true});
  await unread('1').waitFor();
  write('Drop Harbour');
  await unread('2').waitFor();

  await tap(page, 'Matchroom Chat');
  await page.getByRole('tab', {name: /^Team/}).click();
  await see(page, 'Drop Harbour');
  await unread('2').waitFor({state: 'hidden'});
});

test('a captain brings in the substitute, in a room that a notification has opened', async () => {
  const page = await openAs();
  const {matchId} = stageSubstitution(sandbox.world);
  await page.evaluate(detail => dispatchEvent(new CustomEvent('tappednotification', {detail})), {
    category: 'championship_time_to_play',
    match_id: matchId,
  });
  await press(page, 'Choose lineup');
  await press(page, 'Mirelle');
  await press(page, 'Jun');
  await press(page, 'Save');
  await seeButton(page, 'Choose lineup');
  const roster = sandbox.world.matches.factionsOf(matchId)?.[0]?.playerIds;
  expect(roster).toContain(playerId('Jun'));
  expect(roster).not.toContain(playerId('Mirelle'));

  // A match that ends moves into the history by itself.
  await openRoute(page, 'Matches');
  await see(page, 'Past');
  await seeFirstCardUnder(page, 'Ongoing', 'Paper TigersSubstitution');
  sandbox.world.matches.finish(matchId);
  await seeFirstCardUnder(page, 'Past', 'Paper TigersWin');
});
