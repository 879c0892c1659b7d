// Takes screenshots of screens as an iPhone shows them, at widths of 390 and 320 px, and puts up to
// four of them into each file (build/look.png, build/look-2.png):
//   npm run look -- Menu Notifications    routes, opened as in tests/visits, also after each press
//   npm run look -- demo:Buttons          a demo of the component catalog
//   npm run look -- path/to/script.ts     a script whose default export receives `LookTools`
// Environment variables:
//   LOOK=build/look.png    the name of the first file
//   WIDTHS=390             other widths
//   WITH=bar,keyboard      opens the queue bar, and the keyboard on screens with a text field
//   WITH=phone             adds a picture with the layout of a phone, which can differ from a browser's
//   IN=ru                  translates the app's texts into another language
//   TEXT=1.6               enlarges all texts
import {mkdirSync} from 'node:fs';
import {dirname, resolve} from 'node:path';
import type {Page, Request} from 'playwright-core';
import * as player from '../e2e/pageActions';
import {getTranslations, injectPhoneLayout} from '../e2e/phoneLayout';
import type * as inPage from '../e2e/phoneLayout.page';
import prepare from '../e2e/prepare';
import {startTestEnvironment, type TestEnvironment} from '../e2e/testEnvironment';
import {getAllVisits} from '../tests/visit';

declare const phoneLayout: typeof inPage;

const FILE = resolve(process.env.LOOK ?? 'build/look.png');
const WIDTHS = (process.env.WIDTHS ?? '390,320').split(',').map(Number);
const OPTIONS = (process.env.WITH ?? '').split(',');
const SETTING = {
  translations: process.env.IN ? getTranslations(process.env.IN) : undefined,
  textScale: Number(process.env.TEXT ?? 1),
};
const HEIGHT = 844;
/** With more screenshots in a file, each would be too small to read. */
const SCREENSHOTS_PER_FILE = 4;
const TIMEOUT_MS = 15_000;
/** Longer than the opening animation of a screen or sheet. */
const ANIMATION_MS = 500;

export type LookTools = typeof player &
  Pick<TestEnvironment, 'sandbox' | 'openApp' | 'openAppAs'> & {
    /** The browser window in which the demo player is signed in. */
    page: Page;
    /** Takes a screenshot at each width. The default window is `page`. */
    takeScreenshot: (title: string, window?: Page) => Promise<void>;
  };

const screenshots: {title: string; png: Buffer}[] = [];
const pendingRequests = new Set<Request>();

/**
 * Waits for pending requests, but only for two seconds, because some screens are meant to be shown
 * while they load.
 */
async function waitUntilIdle(page: Page): Promise<void> {
  let turns = 4;
  do await page.waitForTimeout(ANIMATION_MS);
  while (pendingRequests.size > 0 && --turns > 0);
}

async function takeScreenshot(title: string, page: Page): Promise<void> {
  const previousSize = page.viewportSize();
  if (OPTIONS.includes('keyboard')) {
    const fields = page.getByRole('textbox').or(page.getByRole('searchbox'));
    const field = fields.filter({visible: true}).last();
    if (await field.count()) await field.focus();
  }
  await injectPhoneLayout(page);
  for (const width of WIDTHS) {
    await page.setViewportSize({width, height: HEIGHT});
    await waitUntilIdle(page);
    if (SETTING.translations || SETTING.textScale !== 1) {
      await page.evaluate(setting => phoneLayout.showSetting(setting), SETTING);
      await waitUntilIdle(page);
    }
    screenshots.push({title: `${title} · ${width}`, png: await page.screenshot()});
    if (OPTIONS.includes('phone')) {
      await page.evaluate(() => phoneLayout.showPhoneLayout());
      screenshots.push({title: `${title} · ${width}, phone layout`, png: await page.screenshot()});
    }
    await page.evaluate(() => phoneLayout.restorePage());
  }
  if (previousSize) await page.setViewportSize(previousSize);
}

async function saveScreenshots({browser}: TestEnvironment): Promise<void> {
  mkdirSync(dirname(FILE), {recursive: true});
  const sheet = await browser.newPage();
  for (let number = 1; screenshots.length > 0; number++) {
    const figures = screenshots
      .splice(0, SCREENSHOTS_PER_FILE)
      .map(
        ({title, png}) =>
          `<div>${title.replaceAll('<', '&lt;')}<br><img src="data:image/png;base64,${png.toString('base64')}"></div>`,
      );
    await sheet.setContent(
      `<main style="display: flex; gap: 8px; width: max-content; font: 14px sans-serif">${figures.join('')}</main>`,
    );
    const path = number === 1 ? FILE : FILE.replace(/\.png$/, `-${number}.png`);
    await sheet.locator('main').screenshot({path});
    console.log(path);
  }
}

async function takeScreenshotsOfRoute(
  name: string,
  {page, sandbox, takeScreenshot}: LookTools,
): Promise<void> {
  const visits = getAllVisits().filter(([route]) => route === name);
  if (visits.length === 0) throw new Error(`tests/visits has no entry for ${name}`);
  for (const one of visits) await player.openVisit(page, sandbox, one, takeScreenshot);
}

async function takeScreenshotsOf(target: string, look: LookTools): Promise<void> {
  if (/\.[cm]?[jt]s$/.test(target)) return require(resolve(target)).default(look);
  if (!target.startsWith('demo:')) return takeScreenshotsOfRoute(target, look);
  await player.openRoute(look.page, 'Storybook', {screen: target.slice('demo:'.length)});
  await look.takeScreenshot(target);
}

async function main(): Promise<void> {
  prepare();
  const environment = await startTestEnvironment();
  try {
    if (OPTIONS.includes('bar')) {
      const {world} = environment.sandbox;
      world.queues.join(world.getPlayerByNickname('demo'), world.queues.captainsQueue, 3_600_000);
    }
    const page = await environment.openAppAs('demo', {isIPhone: true});
    page.setDefaultTimeout(TIMEOUT_MS);
    page.on('request', request => pendingRequests.add(request));
    page.on('requestfinished', request => pendingRequests.delete(request));
    page.on('requestfailed', request => pendingRequests.delete(request));
    page.on('console', line => {
      if (line.type() === 'error') environment.errors.push(`${line.text()} ${line.location().url}`);
    });
    const look: LookTools = {
      ...player,
      ...environment,
      page,
      takeScreenshot: (title, of = page) => takeScreenshot(title, of),
    };
    for (const target of process.argv.slice(2)) {
      await takeScreenshotsOf(target, look).catch(async error => {
        process.exitCode = 1;
        console.error(error.message);
        await takeScreenshot(`${target} FAILED`, page);
      });
    }
    await saveScreenshots(environment);
  } finally {
    for (const error of new Set(environment.errors))
      console.error(`Error in the app: ${error.slice(0, 600)}`);
    await environment.close();
  }
}

void main();
