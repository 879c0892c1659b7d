/*
 * Checks the pages of games: linking an account, choosing a region, filtering and joining
 * tournaments, the header's color, and links that open a game from outside. The tests work through
 * visible texts and roles, and two helpers read the header's colors from inline styles. Steps
 * build on each other within a test, so a filter or region that is set early decides what later
 * lines can find.
 */
import type {Page} from 'playwright-core';
import {CHILD_GAMES} from '#sandbox/world/games';
import {GAMES} from '#sandbox/world/story';
import {dispatchWindowEvent} from './expectedScreens';
import {openAppAs, openRoute, press, SANDBOX, see, seeButton, seeNoMore, tap} from './setup';

/**
 * The exact name matters, because "Tournaments" would otherwise also match the tab "My
 * Tournaments".
 */
const openTab = (page: Page, name: string) => page.getByRole('tab', {name, exact: true}).click();

/** Returns the solid background colors behind the header's gradient. */
const getHeaderColors = (page: Page) =>
  page
    .getByTestId('gameHeader')
    .locator('> :first-child > :not(:last-child)')
    .evaluateAll(layers =>
      layers.map(layer => (layer as HTMLElement).style.backgroundColor).filter(Boolean),
    );

/**
 * Waits for a colored layer and returns the numbers in its color: "rgb(200, 90, 40)" becomes [200,
 * 90, 40]. Use getHeaderColors to check that there is no color, because this function would wait
 * in vain.
 */
async function waitForHeaderColor(page: Page): Promise<number[]> {
  await page
    .getByTestId('gameHeader')
    .locator('> :first-child > [style*=background-color]:not(:last-child)')
    .waitFor();
  const [color = ''] = await getHeaderColors(page);
  return color.match(/\d+/g)?.map(Number) ?? [];
}

test('a new player links a game, changes the region, filters tournaments and joins one', async () => {
  const page = await openAppAs('newcomer');
  await press(page, `${GAMES.drift.name}, BETA`);
  await page.getByRole('button', {name: /^Connect/}).click();
  await page.getByRole('textbox').fill('Rookie');
  await press(page, 'Connect');
  await see(page, '(EU)');

  await openTab(page, 'Tournaments');
  await see(page, 'Hairpin Sprint');
  await tap(page, '(EU)');
  await tap(page, 'NA');
  await press(page, 'Save');
  await see(page, 'Prairie Open');
  await seeNoMore(page, 'Hairpin Sprint');

  // Closing the sheet with unapplied changes opens a dialog. Test every way to answer it.
  const dismissChangedFilters = async () => {
    await press(page, 'Filters, 1');
    await press(page, 'Upcoming');
    await page.keyboard.press('Escape');
    await see(page, 'Apply changes');
  };
  const answerDialog = (name: string) =>
    page.getByRole('dialog').getByRole('button', {name}).last().click();
  await dismissChangedFilters();
  // "Cancel" discards the changes and closes the sheet too, so the next round has to open it
  // again.
  await answerDialog('Cancel');
  await seeNoMore(page, 'Status');
  await dismissChangedFilters();
  // "Close" removes only the dialog. The sheet stays open, which is why "Finished" can be pressed
  // next without opening the filters.
  await answerDialog('Close');
  await seeNoMore(page, 'Apply changes');
  await press(page, 'Finished');
  // A click near the top of the window lands outside the sheet, which is another way to leave it.
  // "Confirm" then applies "Finished", and the upcoming tournament disappears.
  await page.mouse.click(195, 60);
  await press(page, 'Confirm');
  await seeNoMore(page, 'Prairie Open');
  await seeNoMore(page, 'Status');
  // Brings back the filter under which the tournament is listed, because the next steps open and
  // join it.
  await press(page, 'Filters, 1');
  await press(page, 'Upcoming');
  await press(page, 'Apply');
  await seeNoMore(page, 'Status');

  await tap(page, 'Prairie Open');
  await press(page, 'Join tournament');
  await press(page, 'solo');
  await see(page, 'Joined');
  await page.getByTestId('backButton').filter({visible: true}).last().click();
  await openTab(page, 'My Tournaments');
  await seeButton(page, 'Finished');
  await see(page, 'Prairie Open');

  // The region must survive a restart: the page has to show NA again, not the EU it began with.
  await page.reload();
  await see(page, '(NA)');
  await page.getByRole('tab', {name: 'Games'}).getByTestId('gameIcon').waitFor();
});

test("the header uses a color of the game's picture, and an unknown game has a back button", async () => {
  const page = await openAppAs('Jun');
  await tap(page, GAMES.siege.name);
  const sunset = await waitForHeaderColor(page);
  const [red = 0, , blue = 0] = sunset;
  // The picture is reddish, so red must exceed blue by more than 50. With [200, 90, 40], 200 is
  // above 90 and the check passes.
  expect(red).toBeGreaterThan(blue + 50);
  await page.getByTestId('gameLibrary').click();
  await tap(page, GAMES.drift.name);
  await see(page, 'Discover');
  expect(await waitForHeaderColor(page)).not.toEqual(sunset);

  // Without its picture the game has no color to offer. The page must still load, with no colored
  // layer in the header.
  await page.route(`**/gameArt/${GAMES.pubgMobile.id}.jpg`, route => route.abort());
  await openRoute(page, 'CurrentGame', {id: GAMES.pubgMobile.id});
  await see(page, 'Hubs');
  expect(await getHeaderColors(page)).toEqual([]);

  await openRoute(page, 'CurrentGame', {id: 'nothing'});
  await press(page, 'Go back');
  await see(page, 'Runehold');
});

test('the result of linking an account inside a game is shown when the player returns', async () => {
  const page = await openAppAs('Oona');
  const gameId = CHILD_GAMES[1]?.id ?? '';
  await openRoute(page, 'ManualRegistration', {gameId, isReconnect: false});
  await page.getByRole('textbox').fill('Oona');
  for (const [answer, expectedText] of [
    ['No', /does not have/],
    ['Yes', 'Game registered'],
  ] as const) {
    // Start to wait before the press, because the window may open before the press has returned.
    const gameWindow = page.waitForEvent('popup');
    await press(page, 'Connect');
    // "No" comes first, because it leaves the form open with the name still filled in, so the
    // second round can press "Connect" again.
    await press(await gameWindow, answer);
    await see(page, expectedText);
  }
  await seeNoMore(page, 'Name in the game');
});

test("a game's page opens the hub that is promoted there", async () => {
  const page = await openAppAs('newcomer');
  await dispatchWindowEvent(page, 'incominglink', `${SANDBOX}/en/register-game/pubgmobile`);
  // The pattern ends with the hub's id, so requests for something below that hub do not count. It
  // is set up before the press to catch an early request.
  const hubRequest = page.waitForRequest(/\/hub\/d6a2e59f-b32b-4a2b-be41-4bfe3dc08c02$/);
  await press(page, 'Play');
  await hubRequest;
  await see(page, 'Join hub');
});
