import {type Browser, chromium, type Page} from 'playwright-core';

const APP = `http://localhost:${process.env.APP_PORT}`;
export const SANDBOX = `http://localhost:${process.env.SANDBOX_PORT}`;

let browser: Browser | undefined;

beforeAll(async () => {
  browser = await chromium.launch({executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium'});
});

afterAll(() => browser?.close());

interface Phone {
  /** How far its clock is ahead. With one, `page.clock.runFor` lets time pass at once. */
  clockAheadMs?: number;
}

/** A browser window of a phone's size that has never opened the app. */
export async function openApp(path = '/', {clockAheadMs}: Phone = {}): Promise<Page> {
  if (!browser) throw new Error('The browser is not up');
  const phone = await browser.newContext({
    baseURL: APP,
    viewport: {width: 390, height: 844},
    hasTouch: true,
  });
  // The first visitor of a page waits until its scripts are built.
  phone.setDefaultTimeout(90_000);
  const page = await phone.newPage();
  if (clockAheadMs !== undefined) await page.clock.install({time: Date.now() + clockAheadMs});
  await page.goto(path);
  return page;
}

/** Of several with one name the one that lies on top: what is below stays mounted. */
const button = (page: Page, name: string) =>
  page.getByRole('button', {name, exact: true}).filter({visible: true}).last();

export const press = (page: Page, name: string) => button(page, name).click();
export const seeButton = (page: Page, name: string) => button(page, name).waitFor();

const visible = (page: Page, text: string | RegExp) =>
  page.getByText(text, {exact: true}).filter({visible: true}).first();

/** Waits for a whole text, or until it is gone. */
export const see = (page: Page, text: string | RegExp) => visible(page, text).waitFor();
export const seeNoMore = (page: Page, text: string | RegExp) =>
  visible(page, text).waitFor({state: 'detached'});

/** Walks the login page in its own window, as the demo player unless told otherwise. */
export async function signIn(page: Page, nickname = 'demo'): Promise<void> {
  const opened = page.waitForEvent('popup');
  await press(page, 'Login');
  const login = await opened;
  await login.getByLabel('Nickname').fill(nickname);
  await login.getByLabel('Password').fill('demo');
  await press(login, 'Continue');
}

/** Steers the sandbox, and gives its answer: `tell('push', {channel, event, message})`. */
export async function tell<T = void>(command: string, body: object = {}): Promise<T> {
  const answer = await fetch(`${SANDBOX}/sandbox/${command}`, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`The sandbox refused ${command}`);
  return (answer.status === 204 ? undefined : await answer.json()) as T;
}

/** What the sandbox has recorded of one kind, such as "tracked-events". */
export async function recorded<T>(kind: string): Promise<T[]> {
  return (await fetch(`${SANDBOX}/sandbox/records/${kind}`)).json() as Promise<T[]>;
}
