/*
 * Plays whole matches through the app's own pages while the sandbox holds the server side. Each
 * test stages a match in the sandbox world, opens its room directly, from a link or from a
 * notification, and then alternates between pressing buttons on a page and changing the world
 * behind it. Faults, lost responses, dropped connections and shifted clocks are added on the way,
 * and the page must still end up showing what the server holds. The tests share one sandbox, so a
 * match left unfinished stays visible to the tests after it.
 */
import type {Page} from 'playwright-core';
import {GAMES, getPlayerId} from '#sandbox/world/story';
import {stageMatch, stageSubstitution} from '../tests/stageMatch';
import {
  loseResponse,
  openAppAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  tap,
} from './setup';

const TEN_MINUTES_MS = 600_000;

/**
 * The click waits until the row's button can be pressed, so a map can be chosen as soon as the
 * turn passes to this page.
 */
const chooseMap = (page: Page, name: string) =>
  page.getByTestId(`row-${name}`).getByRole('button').click();
/**
 * Rounds count from 1, and the label names the captain's team: round 2 of Jun is "Round 2,
 * team_Jun".
 */
const getScoreField = (page: Page, round: number, captain: string) =>
  page.getByLabel(`Round ${round}, team_${captain}`);

/** Compares positions on the screen, because lists reuse their elements in any order. */
const waitForFirstCardUnder = (page: Page, heading: string, ending: string) =>
  page.waitForFunction(
    ([title, text]) => {
      const getTop = (view: Element) => view.getBoundingClientRect().top;
      const isShown = (view: Element) => view.clientHeight > 0;
      // Views without height are left out, because covered screens stay mounted and can contain
      // the same heading.
      const titles = [...document.querySelectorAll('[dir]')].filter(isShown);
      const start = titles.find(({textContent}) => textContent === title);
      // Without a visible heading no card passes the filter, `first` is undefined, and the wait
      // goes on.
      const [first] = [...document.querySelectorAll('[data-testid=card]')]
        .filter(card => isShown(card) && start && getTop(card) > getTop(start))
        .sort((one, other) => getTop(one) - getTop(other));
      return first?.textContent?.endsWith(`${text}`);
    },
    [heading, ending],
  );

async function enterScores(page: Page, rounds: [demo: string, jun: string][]) {
  // The rounds are filled in order, because a later round may become editable only through the
  // scores before it.
  for (const [i, [demo, jun]] of rounds.entries()) {
    await getScoreField(page, i + 1, 'demo').fill(demo);
    await getScoreField(page, i + 1, 'Jun').fill(jun);
  }
}

test('two captains pick players, ban maps, dispute the result and agree', async () => {
  const {world, control} = sandbox;
  // Jun's clock is ten minutes fast. The countdowns checked below are shorter than that, so one
  // that relied on this clock alone would already have run out.
  const [demo, jun] = await Promise.all([
    openAppAs('demo'),
    openAppAs('Jun', {clockAheadMs: TEN_MINUTES_MS}),
  ]);
  const matchId = stageMatch(world, 'CAPTAIN_PICK');
  for (const page of [demo, jun]) {
    // Playwright dismisses dialogs that have no listener, which would cancel whatever they ask to
    // confirm.
    page.on('dialog', dialog => dialog.accept());
    await tap(page, 'Match voting');
  }

  // Accepts 00:01 to 01:59 except for seconds that end in 0, so a countdown stuck at 00:00 fails.
  await see(jun, /^0[01]:\d[1-9]$/);
  for (const page of [demo, jun, demo, jun]) {
    await see(page, `team_${page === demo ? 'demo' : 'Jun'} turn to pick`);
    await tap(page, 'Pick');
    // The turn must have ended before the other captain acts. Each captain picks twice, so a
    // leftover text could otherwise pass for the second turn.
    await seeNoMore(page, `team_${page === demo ? 'demo' : 'Jun'} turn to pick`);
  }

  await chooseMap(demo, 'Harbour');
  await chooseMap(jun, 'Terraces');
  await chooseMap(demo, 'Freight Yard');
  await see(jun, 'team_Jun turn to pick');
  await chooseMap(jun, 'Saltworks');
  // Jun made the last choice, so these two checks show that it has also reached the other
  // captain's page.
  await see(demo, 'Configuring');
  await see(demo, 'Saltworks');
  world.matches.advance(matchId);
  await seeButton(jun, 'Open the game');
  await see(jun, /^0[34]:\d\d$/);
  world.matches.advance(matchId);
  world.matches.advance(matchId);

  await press(demo, 'Set result');
  await enterScores(demo, [
    ['13', '7'],
    ['13', '8'],
  ]);
  // 13-7 and 13-8 already give demo two rounds, so a third can't be played and its fields are
  // locked.
  expect(await getScoreField(demo, 3, 'demo').isEditable()).toBe(false);
  await press(demo, 'Save for later');
  await press(demo, 'Set result');
  // Only this field is filled again. The other scores must come back from the saved form, which
  // makes the result 13-7 and 13-9.
  await getScoreField(demo, 2, 'Jun').fill('9');
  // The form must keep the scores if the request fails.
  control.addFault({path: '/match/v2/manual-result', status: 500});
  await press(demo, 'Submit Results');
  await see(demo, /^Something went wrong/);
  // Below the heading "Winner", screen readers skip the team that has lost.
  await demo.locator('[aria-hidden=true]').getByText('team_Jun', {exact: true}).last().waitFor();
  expect(await getScoreField(demo, 2, 'Jun').inputValue()).toBe('9');
  // The server accepts the result, but its response is lost.
  await demo.route('**/propose', loseResponse);
  await press(demo, 'Submit Results');
  // Although the request looks failed to the page, the form must close and show the proposal that
  // the server has stored.
  await seeNoMore(demo, 'Winner');
  await see(demo, 'Waiting for team_Jun to confirm results');

  // Disputing the result also calls an admin. The app must show an error if that fails.
  await press(jun, 'Review results');
  expect(await getScoreField(jun, 2, 'Jun').inputValue()).toBe('9');
  control.addFault({method: 'POST', path: '/tickets/v1/ticket', status: 400});
  await press(jun, 'Dispute');
  await see(jun, 'Something went wrong.');
  await press(demo, 'Call admin');
  await see(demo, 'Waiting for admin');
  // The result can be set again, so the dispute itself has counted even though Jun's call for an
  // admin failed.
  await seeButton(demo, 'Set result');

  // Players can still correct the score of a round that doesn't change the winner.
  await seeButton(jun, 'Submit Results');
  // Demo wins round 1, Jun wins round 2 with 13-4, and demo wins round 3 with 13-11. At 1-1 the
  // third round is open, unlike in the first proposal.
  await enterScores(jun, [
    ['13', '7'],
    ['4', '13'],
    ['13', '11'],
  ]);
  // Raising demo's score from 4 to 9 leaves round 2 with Jun and the match at 2-1. The field is
  // empty for a moment, which must not cost the scores of round 3.
  await getScoreField(jun, 2, 'demo').fill('');
  await getScoreField(jun, 2, 'demo').fill('9');
  // The other captain has opened the form too, but is offline when this result is proposed.
  await press(demo, 'Set result');
  // Makes sure that the form is open before the connection goes.
  await seeButton(demo, 'Save for later');
  // Going offline comes first, so that the page can't reconnect at once when its realtime
  // connection is dropped.
  await demo.context().setOffline(true);
  control.realtime.dropConnections();
  await press(jun, 'Submit Results');
  await see(jun, 'Waiting for team_demo to confirm results');
  await demo.context().setOffline(false);
  // Demo missed the event of the proposal, so the page has to catch up after reconnecting, despite
  // the open form.
  await press(demo, 'Confirm results');
  for (const page of [demo, jun]) {
    await page.getByTestId('score').filter({hasText: '2 - 1'}).waitFor();
    await page.getByTestId('score').filter({hasText: '9 - 13'}).waitFor();
  }
});

test('the second tap of the double tap that opens a match room does not vote', async () => {
  const page = await openAppAs('demo', {clockAheadMs: 0});
  const matchId = stageMatch(sandbox.world, 'VOTING');
  const mapRow = page.getByTestId('row-Harbour');
  // Load the room first, so that its buttons appear immediately when it is opened again.
  await openRoute(page, 'Matchroom', {matchId});
  await mapRow.waitFor();
  await press(page, 'Close');
  // Otherwise, the wait after the second opening could find the row of the room that is still
  // closing.
  await mapRow.waitFor({state: 'detached'});

  const votes: string[] = [];
  // Counts requests as they are sent, so a vote that the server refuses would be noticed too.
  page.on('request', request => {
    if (/democracy.*vote/.test(request.url())) votes.push(request.url());
  });
  // Stop the clock, because a busy machine could delay the second tap.
  await page.clock.pauseAt(Date.now() + 10_000);
  await openRoute(page, 'Matchroom', {matchId});
  await mapRow.waitFor();
  // `force` skips Playwright's checks of the button, so the tap lands at once even if the button
  // isn't ready for it.
  const tapMap = () => mapRow.getByRole('button').click({force: true});
  // The first tap comes 300 ms after the row has appeared and must be ignored. The second comes at
  // 500 ms and must vote.
  await page.clock.runFor(300);
  await tapMap();
  await page.clock.runFor(200);
  expect(votes).toEqual([]);
  await tapMap();
  await page.clock.resume();
  await see(page, 'Dropped');
  expect(votes).toHaveLength(1);
  // Otherwise, the next tests would find this match in the player's list.
  sandbox.world.matches.finish(matchId);
});

test('a match room opened from a link stays correct after outdated events and a disconnection', async () => {
  const {world} = sandbox;
  // This clock is ten minutes slow, so a countdown based on it alone would show 14:30 instead of
  // 04:30.
  const page = await openAppAs('Oona', {clockAheadMs: -TEN_MINUTES_MS});
  const matchId = stageMatch(world, 'VOTING', {mode: GAMES.siege, captains: ['Oona', 'Harrow']});
  await page.goto(`/?link=${encodeURIComponent(`${SANDBOX}/en/cs2/room/${matchId}`)}`);
  // A copy, so that the record keeps the state before the first drop even if the world changes it
  // in place.
  const firstTurn = structuredClone(world.matches.getVote(matchId).record);
  await chooseMap(page, 'Harbour');
  await see(page, 'team_Harrow turn to drop');

  // Send outdated events. They have arrived once the page shows the ticket, whose event comes last.
  world.emit(`democracy-${matchId}`, 'voting_update', {entity: firstTurn});
  world.emit(`room_${matchId}`, 'match_state_update', {
    entity: {id: matchId, version: 1, state: 'SCHEDULED'},
  });
  page.once('dialog', dialog => dialog.accept());
  await press(page, 'Call admin');
  await see(page, 'Waiting for admin');
  // The outdated record would give the turn back to Oona, and the outdated state would take the
  // match out of voting.
  await see(page, 'team_Harrow turn to drop');

  await page.context().setOffline(true);
  sandbox.control.realtime.dropConnections();
  // Both steps happen while the page is offline. It gets no events for them and must load the new
  // state once it is back.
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

test('the match room counts unread team messages before the chat was opened', async () => {
  const {world} = sandbox;
  // The exact counts below hold only if nobody else writes in the chat.
  world.chats.scriptedPlayers.isEnabled = false;
  const page = await openAppAs('Oona');
  const matchId = stageMatch(world, 'VOTING', {mode: GAMES.siege, captains: ['Oona', 'Harrow']});
  // The first faction has to be Oona's, because the messages to its room are counted on her page.
  const [{id = '', playerIds = []} = {}] = world.matches.getFactions(matchId) ?? [];
  const room = {id: `team-${matchId}_${id}`, isRoom: true};
  const sendTeamMessage = (body: string) =>
    world.chats.sendMessage(playerIds[1] ?? '', room, {body});
  sendTeamMessage('Before she was there');
  await openRoute(page, 'Matchroom', {matchId});
  const getUnreadBadge = (count: string) =>
    page.getByTestId('chatUnread').getByText(count, {exact: true});
  await getUnreadBadge('1').waitFor();
  // This one arrives while the room is open, and must be added to the message that was counted on
  // loading.
  sendTeamMessage('Drop Harbour');
  await getUnreadBadge('2').waitFor();

  await tap(page, 'Matchroom Chat');
  await page.getByRole('tab', {name: /^Team/}).click();
  await see(page, 'Drop Harbour');
  await getUnreadBadge('2').waitFor({state: 'hidden'});
});

test('a captain selects the substitute in a match room opened from a notification', async () => {
  const page = await openAppAs();
  const {matchId} = stageSubstitution(sandbox.world);
  // Here `match_id` lies next to the category, whereas notifications.test.ts passes the ids under
  // `data`.
  await page.evaluate(detail => dispatchEvent(new CustomEvent('tappednotification', {detail})), {
    category: 'championship_time_to_play',
    match_id: matchId,
  });
  await press(page, 'Choose lineup');
  // The first press takes Mirelle out of the lineup, and the next one puts Jun in.
  await press(page, 'Mirelle');
  await press(page, 'Jun');
  await press(page, 'Save');
  // The button returns once the lineup is saved. Reading the roster earlier could find the old
  // one.
  await seeButton(page, 'Choose lineup');
  const roster = sandbox.world.matches.getFactions(matchId)?.[0]?.playerIds;
  expect(roster).toContain(getPlayerId('Jun'));
  expect(roster).not.toContain(getPlayerId('Mirelle'));

  // A finished match must move to the past matches without a reload.
  await openRoute(page, 'Matches');
  await see(page, 'Past');
  // `textContent` joins the texts of a card without spaces, so the team's name runs straight into
  // the status.
  await waitForFirstCardUnder(page, 'Ongoing', 'Paper TigersSubstitution');
  sandbox.world.matches.finish(matchId);
  await waitForFirstCardUnder(page, 'Past', 'Paper TigersWin');
});
