import {once} from 'node:events';
import {existsSync, readFileSync} from 'node:fs';
import {createServer} from 'node:http';
import type {AddressInfo} from 'node:net';
import {extname, join} from 'node:path';
import {chromium, type Page} from 'playwright-core';
import {startSandbox} from '#sandbox/sandbox';
import {EXPORT_FOLDER} from '../scripts/exportApp';

/** The addresses that are built into the app. The browser is told where they really are. */
const APP = 'http://localhost:8081';
export const SANDBOX = 'http://localhost:4600';

/** Beside its clock and above its home indicator, in points, upright. */
const IPHONE_INSETS = {top: 59, topMax: 59, bottom: 34, bottomMax: 34};

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
};

export interface PhoneOptions {
  /** Who is signed in already; without it, nobody. */
  signedInAs?: string;
  /** How far its clock is ahead. With one, `page.clock.runFor` lets time pass at once. */
  clockAheadMs?: number;
  /** It lies where it is noon now, so that no day ends in the middle of the test. */
  isAtNoon?: boolean;
  /** Runs in each of its pages before the app does. */
  initScript?: string;
  /** It has an iPhone's edges, and its keyboard lies over the app. */
  isIPhone?: boolean;
  /** Its system is set to show less motion. */
  hasReducedMotion?: boolean;
}

function getNoonTimeZone(): string {
  // The signs in these names are the other way round.
  const hoursBehind = new Date().getUTCHours() - 12;
  return `Etc/GMT${hoursBehind < 0 ? '' : '+'}${hoursBehind}`;
}

function serveExportedApp() {
  return createServer(({url = '/'}, response) => {
    const requestedPath = join(
      EXPORT_FOLDER,
      join('/', decodeURIComponent(new URL(url, APP).pathname)),
    );
    const file = extname(requestedPath) ? requestedPath : join(EXPORT_FOLDER, 'index.html');
    if (!existsSync(file)) return response.writeHead(404).end();
    response.setHeader('Content-Type', CONTENT_TYPES[extname(file)] ?? 'application/octet-stream');
    response.end(readFileSync(file));
  }).listen(0, '127.0.0.1');
}

/**
 * The exported app, a sandbox in this process, and a browser that knows only these two. Every page
 * runs `firstScript` before the app's own.
 */
export async function startTestEnvironment(firstScript?: string) {
  const server = serveExportedApp();
  await once(server, 'listening');
  const sandbox = await startSandbox({clients: {'zelvan-web': `${APP}/login-done.html`}});
  const hostRules = [
    `MAP ${new URL(APP).host} 127.0.0.1:${(server.address() as AddressInfo).port}`,
    `MAP ${new URL(SANDBOX).host} 127.0.0.1:${new URL(sandbox.url).port}`,
  ];
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: [`--host-resolver-rules=${hostRules.join()}`],
  });
  /** What the app has thrown in any window, and nobody has caught. */
  const errors: string[] = [];

  function createStoredLogin(nickname: string) {
    const {world} = sandbox;
    const {refresh_token} = world.logins.issueTokens(world.getPlayerByNickname(nickname).id);
    return {origin: APP, localStorage: [{name: 'secure/refresh_token', value: refresh_token}]};
  }

  /** A window of a phone's size that shares nothing with the others. */
  async function openWindow({
    signedInAs,
    clockAheadMs,
    isAtNoon,
    initScript,
    isIPhone,
    hasReducedMotion,
  }: PhoneOptions = {}): Promise<Page> {
    const context = await browser.newContext({
      baseURL: APP,
      viewport: {width: 390, height: 844},
      hasTouch: true,
      timezoneId: isAtNoon ? getNoonTimeZone() : undefined,
      reducedMotion: hasReducedMotion ? 'reduce' : undefined,
      storageState: {cookies: [], origins: signedInAs ? [createStoredLogin(signedInAs)] : []},
    });
    context.setDefaultTimeout(60_000);
    if (firstScript) await context.addInitScript(firstScript);
    const page = await context.newPage();
    page.on('pageerror', ({message, stack}) => {
      // A video that is left before it plays says so in browsers.
      if (!message.startsWith('The play() request')) errors.push(stack ?? message);
    });
    if (clockAheadMs !== undefined) await page.clock.install({time: Date.now() + clockAheadMs});
    if (initScript) await context.addInitScript(initScript);
    if (isIPhone) {
      const devtools = await context.newCDPSession(page);
      await devtools.send('Emulation.setSafeAreaInsetsOverride', {insets: IPHONE_INSETS});
      await context.addInitScript({path: 'e2e/iPhoneScreen.js'});
    }
    return page;
  }

  async function openApp(path = '/', options: PhoneOptions = {}): Promise<Page> {
    const page = await openWindow(options);
    await page.goto(path);
    return page;
  }

  /** The app of a player who is signed in, once its screens are open. */
  async function openAppAs(nickname = 'demo', options: PhoneOptions = {}): Promise<Page> {
    const page = await openApp('/', {...options, signedInAs: nickname});
    await page.getByRole('tab', {includeHidden: true}).first().waitFor({state: 'attached'});
    await page.getByTestId('accountCover').waitFor({state: 'detached'});
    return page;
  }

  async function close(): Promise<void> {
    await browser.close();
    server.close();
    await sandbox.close();
  }

  return {sandbox, browser, errors, openWindow, openApp, openAppAs, close};
}

export type TestEnvironment = Awaited<ReturnType<typeof startTestEnvironment>>;
