// Takes pictures of screens as an iPhone shows them, and puts them side by side in one file, at 390
// and at 320 px:
//   npm run look -- Menu Notifications    routes, as tests/visits opens them, after each press too
//   npm run look -- demo:Buttons          a demo of the catalogue
//   npm run look -- path/to/script.ts     a script, whose default export is given a `Look`
// LOOK names the file (build/look.png), WIDTHS other widths (WIDTHS=390). WITH=bar,keyboard opens the
// queue bar, and the keyboard wherever there is a text field. WITH=phone puts beside each picture how a
// phone lays that screen out, which is not always as a browser does. IN=ru puts the app's own texts into
// another language, TEXT=1.6 enlarges all.
import {mkdirSync} from 'node:fs';
import {dirname, resolve} from 'node:path';
import type {Page, Request} from 'playwright-core';
import {bringPhoneLayout, wordsOf} from '../e2e/phoneLayout';
import type * as inPage from '../e2e/phoneLayout.page';
import * as player from '../e2e/player';
import prepare from '../e2e/prepare';
import {type Stage, startStage} from '../e2e/stage';
import {allVisits} from '../tests/visit';

declare const phoneLayout: typeof inPage;

const FILE = resolve(process.env.LOOK ?? 'build/look.png');
const WIDTHS = (process.env.WIDTHS ?? '390,320').split(',').map(Number);
const WITH = (process.env.WITH ?? '').split(',');
const SETTING = {
  words: process.env.IN ? wordsOf(process.env.IN) : undefined,
  textScale: Number(process.env.TEXT ?? 1),
};
const HEIGHT = 844;
/** More in one file would be too small to read. */
const PER_FILE = 4;
const PATIENCE_MS = 15_000;
/** Longer than a screen or a sheet slides. */
const AT_REST_MS = 500;

export type Look = typeof player &
  Pick<Stage, 'sandbox' | 'openApp' | 'openAs'> & {
    /** The demo player's window, signed in. */
    page: Page;
    /** Takes a picture at each width, of `page` unless another window is given. */
    shot: (title: string, window?: Page) => Promise<void>;
  };

const pictures: {title: string; png: Buffer}[] = [];
const loading = new Set<Request>();

/** What is still loading after two seconds is meant to be seen so. */
async function comeToRest(page: Page): Promise<void> {
  let turns = 4;
  do await page.waitForTimeout(AT_REST_MS);
  while (loading.size > 0 && --turns > 0);
}

async function shot(title: string, page: Page): Promise<void> {
  const before = page.viewportSize();
  if (WITH.includes('keyboard')) {
    const fields = page.getByRole('textbox').or(page.getByRole('searchbox'));
    const field = fields.filter({visible: true}).last();
    if (await field.count()) await field.focus();
  }
  await bringPhoneLayout(page);
  for (const width of WIDTHS) {
    await page.setViewportSize({width, height: HEIGHT});
    await comeToRest(page);
    if (SETTING.words || SETTING.textScale !== 1) {
      await page.evaluate(setting => phoneLayout.put(setting), SETTING);
      await comeToRest(page);
    }
    pictures.push({title: `${title} · ${width}`, png: await page.screenshot()});
    if (WITH.includes('phone')) {
      await page.evaluate(() => phoneLayout.draw());
      pictures.push({title: `${title} · ${width}, a phone`, png: await page.screenshot()});
    }
    await page.evaluate(() => phoneLayout.clear());
  }
  if (before) await page.setViewportSize(before);
}

async function save({browser}: Stage): Promise<void> {
  mkdirSync(dirname(FILE), {recursive: true});
  const sheet = await browser.newPage();
  for (let number = 1; pictures.length > 0; number++) {
    const figures = pictures
      .splice(0, PER_FILE)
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

async function visit(name: string, {page, sandbox, shot}: Look): Promise<void> {
  const visits = allVisits().filter(([route]) => route === name);
  if (visits.length === 0) throw new Error(`tests/visits has no entry for ${name}`);
  for (const one of visits) await player.visit(page, sandbox, one, shot);
}

async function lookAt(what: string, look: Look): Promise<void> {
  if (/\.[cm]?[jt]s$/.test(what)) return require(resolve(what)).default(look);
  if (!what.startsWith('demo:')) return visit(what, look);
  await player.openRoute(look.page, 'Storybook', {screen: what.slice('demo:'.length)});
  await look.shot(what);
}

async function main(): Promise<void> {
  prepare();
  const stage = await startStage();
  try {
    if (WITH.includes('bar')) {
      const {world} = stage.sandbox;
      world.queues.join(world.playerNamed('demo'), world.queues.captains, 3_600_000);
    }
    const page = await stage.openAs('demo', {isIPhone: true});
    page.setDefaultTimeout(PATIENCE_MS);
    page.on('request', request => loading.add(request));
    page.on('requestfinished', request => loading.delete(request));
    page.on('requestfailed', request => loading.delete(request));
    page.on('console', line => {
      if (line.type() === 'error') stage.errors.push(`${line.text()} ${line.location().url}`);
    });
    const look: Look = {...player, ...stage, page, shot: (title, of = page) => shot(title, of)};
    for (const what of process.argv.slice(2)) {
      await lookAt(what, look).catch(async error => {
        process.exitCode = 1;
        console.error(error.message);
        await shot(`${what} FAILED`, page);
      });
    }
    await save(stage);
  } finally {
    for (const error of new Set(stage.errors)) console.error(`The app: ${error.slice(0, 600)}`);
    await stage.close();
  }
}

void main();
