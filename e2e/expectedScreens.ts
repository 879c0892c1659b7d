// The screens that links, notifications and activities should open.
import type {Page} from 'playwright-core';
import type {navigationRef} from '#/navigation/navigationService';
import type {RouteParams} from '#/navigation/routes/params';
import {TOURNAMENTS} from '#sandbox/world/story';
import {getByTextOrLabel} from './pageActions';
import {openRoute} from './setup';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

export const dispatchWindowEvent = (page: Page, event: string, detail: unknown) =>
  page.evaluate(([type, item]) => dispatchEvent(new CustomEvent(type, {detail: item})), [
    event,
    detail,
  ] as [string, unknown]);

/** A route, and a text that its screen shows only after its data was loaded. */
export type ExpectedScreen = readonly [route: keyof RouteParams, shows: string | RegExp];

export const PLAYER: ExpectedScreen = ['User', /^\S+ followers?$/];
export const FRIEND: ExpectedScreen = ['User', 'Send Message'];
export const POST: ExpectedScreen = ['Post', 'Clip of the month.'];
export const MISSION: ExpectedScreen = ['Mission', 'Win 5 matches'];
export const CUP: ExpectedScreen = ['Championship', TOURNAMENTS.winterCup.name];
export const TEAM: ExpectedScreen = ['Team', 'Accept invitation'];
export const ROOM: ExpectedScreen = ['Matchroom', 'Open the game'];

export async function expectScreen(
  page: Page,
  cause: string,
  [route, shows]: ExpectedScreen,
): Promise<void> {
  try {
    await page.waitForFunction(
      name => zelvanRemoteControl.navigation.getCurrentRoute()?.name === name,
      route,
    );
    await getByTextOrLabel(page, shows).waitFor();
  } catch (error) {
    throw new Error(`${cause} does not open ${route}`, {cause: error});
  }
}

/** Resets the navigation, so that a previous screen can't be mistaken for the expected one. */
export async function openMenuScreen(page: Page): Promise<void> {
  await openRoute(page, 'Menu');
  await expectScreen(page, 'Starting over', ['Menu', 'Logout']);
}
