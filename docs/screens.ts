// Creates the README's picture, `docs/screens.png`: npm run look -- docs/screens.ts
import {roomIds} from '#sandbox/world/chatRooms';
import {GAMES, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import type {LookTools} from '../scripts/look';
import {stageMatch} from '../tests/stageMatch';

/**
 * Photographs six screens of the app one after another, then lays the pictures out in a row on a
 * second page and saves a screenshot of that row. The order in `screens` is the order in the row.
 */
export default async function takeScreens({page, sandbox, openRoute, see}: LookTools) {
  const screens: Buffer[] = [];
  async function take(shows: string | RegExp) {
    await see(page, shows);
    // Wait until the images on the page have faded in.
    await page.waitForTimeout(2500);
    screens.push(await page.screenshot());
  }

  await openRoute(page, 'CurrentGame', {id: GAMES.siege.id});
  await take('Featured tournaments');
  await openRoute(page, 'Championship', {id: TOURNAMENTS.winterCup.id});
  await take(TOURNAMENTS.winterCup.name);
  await openRoute(page, 'Home');
  await take(/are ready for the Winter Cup/);
  await openRoute(page, 'Messages', {
    channelId: roomIds.team(TEAMS.fiveAlive.id),
    channelType: 'TEAM',
  });
  await take('Ostrava');
  await openRoute(page, 'GameStats', {
    nickname: 'Mirelle',
    gameId: GAMES.siege.id,
    label: GAMES.siege.name,
  });
  await take('Recent results');
  // Open the match room last, because a running match adds a bar to every tab.
  await openRoute(page, 'Matchroom', {matchId: stageMatch(sandbox.world, 'VOTING')});
  await take('Harbour');
  // The inner `splice` runs first and removes the match room from the end. The outer one inserts
  // it at index 2, between the tournament and the home screen.
  screens.splice(2, 0, ...screens.splice(-1));

  // A separate page leaves the app's page and its viewport untouched.
  const sheet = await page.context().newPage();
  // Six pictures of 300 px, five gaps and two paddings of 16 px add up to 1912 px, which fits into
  // this width.
  await sheet.setViewportSize({width: 2000, height: 800});
  const pictures = screens.map(
    png =>
      `<img style="width: 300px; border-radius: 18px" src="data:image/png;base64,${png.toString('base64')}">`,
  );
  await sheet.setContent(
    `<main style="display: flex; gap: 16px; padding: 16px; width: max-content; background: #3a3a3a">${pictures.join('')}</main>`,
  );
  // The `css` scale saves one pixel per CSS pixel, whatever the context's device scale factor is.
  await sheet.locator('main').screenshot({path: 'docs/screens.png', scale: 'css'});
}
