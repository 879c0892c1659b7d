// Where links, notifications and activities lead.
import type {Page} from 'playwright-core';
import type {navigationRef} from '#/navigation/navigationService';
import type {RouteParams} from '#/navigation/routes/params';
import {TOURNAMENTS} from '#sandbox/world/story';
import {openRoute} from './phone';
import {named} from './player';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

export const hand = (page: Page, event: string, detail: unknown) =>
  page.evaluate(([type, item]) => dispatchEvent(new CustomEvent(type, {detail: item})), [
    event,
    detail,
  ] as [string, unknown]);

/** A route, and words that it shows only once the servers have told it about its subject. */
export type Screen = readonly [route: keyof RouteParams, shows: string | RegExp];

export const PLAYER: Screen = ['User', /^\S+ followers?$/];
export const FRIEND: Screen = ['User', 'Send Message'];
export const POST: Screen = ['Post', 'Clip of the month.'];
export const MISSION: Screen = ['Mission', 'Win 5 matches'];
export const CUP: Screen = ['Championship', TOURNAMENTS.winterCup.name];
export const TEAM: Screen = ['Team', 'Accept invitation'];
export const ROOM: Screen = ['Matchroom', 'Open the game'];

export async function expectToShow(
  page: Page,
  cause: string,
  [route, shows]: Screen,
): Promise<void> {
  try {
    await page.waitForFunction(
      name => zelvanRemoteControl.navigation.getCurrentRoute()?.name === name,
      route,
    );
    await named(page, shows).waitFor();
  } catch (error) {
    throw new Error(`${cause} does not open ${route}`, {cause: error});
  }
}

/** Nothing of the screen before is left that could be taken for the next. */
export async function startOver(page: Page): Promise<void> {
  await openRoute(page, 'Menu');
  await expectToShow(page, 'Starting over', ['Menu', 'Logout']);
}
