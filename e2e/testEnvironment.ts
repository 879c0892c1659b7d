import {once} from 'node:events';
import {existsSync, readFileSync} from 'node:fs';
import {createServer} from 'node:http';
import type {AddressInfo} from 'node:net';
import {extname, join} from 'node:path';
import {chromium, type Page} from 'playwright-core';
import {startSandbox} from '#sandbox/sandbox';
import {EXPORT_FOLDER} from '../scripts/exportApp';

/** The addresses that are built into the app. The browser redirects them to the actual ports. */
const APP = 'http://localhost:8081';
export const SANDBOX = 'http://localhost:4600';

/** The space for an iPhone's status bar and home indicator in portrait orientation, in points. */
const IPHONE_INSETS = {top: 59, topMax: 59, bottom: 34, bottomMax: 34};

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
};

export interface PhoneOptions {
  /** The nickname of a player who is signed in from the start. */
  signedInAs?: string;
  /** Installs a fake clock that is ahead by this much. `page.clock.runFor` can then advance it. */
  clockAheadMs?: number;
  /** Uses a time zone in which it is noon now, so that the date can't change during the test. */
  isAtNoon?: boolean;
  /** JavaScript code that runs in every page before the app. */
  initScript?: string;
  /** Simulates an iPhone's safe area, and a keyboard that covers the app instead of resizing it. */
  isIPhone?: boolean;
  /** Simulates the system setting "Reduce motion". */
  hasReducedMotion?: boolean;
}

function getNoonTimeZone(): string {
  // The signs in these names are reversed: "Etc/GMT+5" is 5 hours behind GMT.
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
 * Starts a server for the exported app, a sandbox in this process, and a browser that uses both.
 * Every page runs `firstScript` before the app. With `isDesktop`, the browser has wide windows, a
 * mouse and visible scrollbars.
 */
export async function startTestEnvironment(firstScript?: string, {isDesktop = false} = {}) {
  const server = serveExportedApp();
  await once(server, 'listening');
  const sandbox = await startSandbox({
    appUrl: APP,
    clients: {'zelvan-web': `${APP}/login-done.html`},
  });
  const hostRules = [
    `MAP ${new URL(APP).host} 127.0.0.1:${(server.address() as AddressInfo).port}`,
    `MAP ${new URL(SANDBOX).host} 127.0.0.1:${new URL(sandbox.url).port}`,
  ];
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: [`--host-resolver-rules=${hostRules.join()}`],
    ignoreDefaultArgs: isDesktop ? ['--hide-scrollbars'] : [],
  });
  /** The uncaught errors of all windows. */
  const errors: string[] = [];

  function createStoredLogin(nickname: string) {
    const {world} = sandbox;
    const {refresh_token} = world.logins.issueTokens(world.getPlayerByNickname(nickname).id);
    return {origin: APP, localStorage: [{name: 'secure/refresh_token', value: refresh_token}]};
  }

  /** Opens a window that has a phone's size and its own storage. */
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
      viewport: isDesktop ? {width: 1280, height: 900} : {width: 390, height: 844},
      hasTouch: !isDesktop,
      timezoneId: isAtNoon ? getNoonTimeZone() : undefined,
      reducedMotion: hasReducedMotion ? 'reduce' : undefined,
      storageState: {cookies: [], origins: signedInAs ? [createStoredLogin(signedInAs)] : []},
    });
    context.setDefaultTimeout(60_000);
    if (firstScript) await context.addInitScript(firstScript);
    const page = await context.newPage();
    page.on('pageerror', ({message, stack}) => {
      // Ignore the browser's error about videos that were removed before they could play.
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

  /** Opens the app of a signed-in player, and waits until the player's account is loaded. */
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
