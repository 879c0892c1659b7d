import {once} from 'node:events';
import {existsSync, readFileSync} from 'node:fs';
import {createServer} from 'node:http';
import type {AddressInfo} from 'node:net';
import {extname, join} from 'node:path';
import {chromium, type Page} from 'playwright-core';
import {startSandbox} from '#sandbox/sandbox';
import {EXPORTED} from '../scripts/exportApp';

/** The addresses that are built into the app. The browser is told where they really are. */
const APP = 'http://localhost:8081';
export const SANDBOX = 'http://localhost:4600';

/** Beside its clock and above its home indicator, in points, upright. */
const IPHONE_EDGES = {top: 59, topMax: 59, bottom: 34, bottomMax: 34};

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
};

export interface Phone {
  /** Who is signed in already; without it, nobody. */
  as?: string;
  /** How far its clock is ahead. With one, `page.clock.runFor` lets time pass at once. */
  clockAheadMs?: number;
  /** It lies where it is noon now, so that no day ends in the middle of the test. */
  isAtNoon?: boolean;
  /** Runs in each of its pages before the app does. */
  probe?: string;
  /** It has an iPhone's edges, and its keyboard lies over the app. */
  isIPhone?: boolean;
  /** Its system is set to show less motion. */
  reducesMotion?: boolean;
}

function zoneOfNoon(): string {
  // The signs in these names are the other way round.
  const hoursBehind = new Date().getUTCHours() - 12;
  return `Etc/GMT${hoursBehind < 0 ? '' : '+'}${hoursBehind}`;
}

function serveExport() {
  return createServer(({url = '/'}, response) => {
    const asked = join(EXPORTED, join('/', decodeURIComponent(new URL(url, APP).pathname)));
    const file = extname(asked) ? asked : join(EXPORTED, 'index.html');
    if (!existsSync(file)) return response.writeHead(404).end();
    response.setHeader('Content-Type', TYPES[extname(file)] ?? 'application/octet-stream');
    response.end(readFileSync(file));
  }).listen(0, '127.0.0.1');
}

/**
 * The exported app, a sandbox in this process, and a browser that knows only these two. Every page
 * runs `firstScript` before the app's own.
 */
export async function startStage(firstScript?: string) {
  const server = serveExport();
  await once(server, 'listening');
  const sandbox = await startSandbox({clients: {'zelvan-web': `${APP}/login-done.html`}});
  const rules = [
    `MAP ${new URL(APP).host} 127.0.0.1:${(server.address() as AddressInfo).port}`,
    `MAP ${new URL(SANDBOX).host} 127.0.0.1:${new URL(sandbox.url).port}`,
  ];
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: [`--host-resolver-rules=${rules.join()}`],
  });
  /** What the app has thrown in any window, and nobody has caught. */
  const errors: string[] = [];

  function storedLogin(nickname: string) {
    const {world} = sandbox;
    const {refresh_token} = world.logins.grant(world.playerNamed(nickname).id);
    return {origin: APP, localStorage: [{name: 'secure/refresh_token', value: refresh_token}]};
  }

  /** A window of a phone's size that shares nothing with the others. */
  async function newPhone({
    as,
    clockAheadMs,
    isAtNoon,
    probe,
    isIPhone,
    reducesMotion,
  }: Phone = {}): Promise<Page> {
    const phone = await browser.newContext({
      baseURL: APP,
      viewport: {width: 390, height: 844},
      hasTouch: true,
      timezoneId: isAtNoon ? zoneOfNoon() : undefined,
      reducedMotion: reducesMotion ? 'reduce' : undefined,
      storageState: {cookies: [], origins: as ? [storedLogin(as)] : []},
    });
    phone.setDefaultTimeout(60_000);
    if (firstScript) await phone.addInitScript(firstScript);
    const page = await phone.newPage();
    page.on('pageerror', ({message, stack}) => {
      // A video that is left before it plays says so in browsers.
      if (!message.startsWith('The play() request')) errors.push(stack ?? message);
    });
    if (clockAheadMs !== undefined) await page.clock.install({time: Date.now() + clockAheadMs});
    if (probe) await phone.addInitScript(probe);
    if (isIPhone) {
      const devtools = await phone.newCDPSession(page);
      await devtools.send('Emulation.setSafeAreaInsetsOverride', {insets: IPHONE_EDGES});
      await phone.addInitScript({path: 'e2e/iPhoneScreen.js'});
    }
    return page;
  }

  async function openApp(path = '/', phone: Phone = {}): Promise<Page> {
    const page = await newPhone(phone);
    await page.goto(path);
    return page;
  }

  /** The app of a player who is signed in, once its screens are open. */
  async function openAs(nickname = 'demo', phone: Phone = {}): Promise<Page> {
    const page = await openApp('/', {...phone, as: nickname});
    await page.getByRole('tab', {includeHidden: true}).first().waitFor({state: 'attached'});
    await page.getByTestId('accountCover').waitFor({state: 'detached'});
    return page;
  }

  async function close(): Promise<void> {
    await browser.close();
    server.close();
    await sandbox.close();
  }

  return {sandbox, browser, errors, newPhone, openApp, openAs, close};
}

export type Stage = Awaited<ReturnType<typeof startStage>>;
