import {errors, type Page, type Route} from 'playwright-core';
import type {navigationRef} from '#/navigation/navigationService';
import type {RouteParams} from '#/navigation/routes/params';
import type {Sandbox} from '#sandbox/sandbox';
import {createOpenRouteAction} from '../tests/createOpenRouteAction';
import {pause} from '../tests/pause';
import type {getAllVisits} from '../tests/visit';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

/** Returns the last button with this name, because covered screens stay mounted before it. */
const getButton = (page: Page, name: string) =>
  page.getByRole('button', {name, exact: true}).filter({visible: true}).last();

export const press = (page: Page, name: string) => getButton(page, name).click();
export const seeButton = (page: Page, name: string) => getButton(page, name).waitFor();

const getVisibleText = (page: Page, text: string | RegExp) =>
  page.getByText(text, {exact: true}).filter({visible: true}).first();

/** Waits until an element with exactly this text is visible. */
export const see = (page: Page, text: string | RegExp) => getVisibleText(page, text).waitFor();
/** Waits until no element with exactly this text is visible. */
export const seeNoMore = (page: Page, text: string | RegExp) =>
  getVisibleText(page, text).waitFor({state: 'detached'});

/** Signs in on the login page, which opens in a window of its own. */
export async function signIn(page: Page, nickname = 'demo'): Promise<void> {
  const opened = page.waitForEvent('popup');
  await press(page, 'Login');
  const login = await opened;
  await login.getByLabel('Nickname').fill(nickname);
  await login.getByLabel('Password').fill('demo');
  await press(login, 'Continue');
}

/** Returns the topmost element with this text or accessibility label. */
export const getByTextOrLabel = (page: Page, name: string | RegExp) =>
  page
    .getByText(name, {exact: true})
    .or(page.getByLabel(name, {exact: true}))
    .and(page.locator(':not([inert] *)'))
    .filter({visible: true})
    .last();

/** Presses an element that needn't be a button. */
export const tap = (page: Page, name: string | RegExp) => getByTextOrLabel(page, name).click();

/** Opens a route directly. Only the tabs and the screens of `below` are under the new screen. */
export async function openRoute<Name extends keyof RouteParams>(
  page: Pick<Page, 'evaluate'>,
  name: Name,
  params?: RouteParams[Name],
  below?: Parameters<typeof createOpenRouteAction>[2],
): Promise<void> {
  await page.evaluate(
    action => zelvanRemoteControl.navigation.dispatch(action),
    createOpenRouteAction(name, params, below),
  );
}

/** Opens a route as described in tests/visits, and calls `onScreen` for each of its views. */
export async function openVisit(
  page: Page,
  sandbox: Sandbox,
  [route, {params, screensBelow, shows, presses = [], cleanUp}]: ReturnType<
    typeof getAllVisits
  >[number],
  onScreen: (title: string) => Promise<unknown>,
): Promise<void> {
  await openRoute(page, route, params?.(sandbox), screensBelow);
  if (shows) await getByTextOrLabel(page, shows).waitFor();
  await onScreen(route);
  for (const [pressed, shown] of presses) {
    await tap(page, pressed);
    await getByTextOrLabel(page, shown).waitFor();
    await onScreen(`${route}, ${pressed}`);
  }
  cleanUp?.(sandbox);
}

export const openMenu = (page: Page) => page.getByRole('tab').last().click();

/**
 * Lets `handle` respond to the next request to an address. The route isn't removed afterwards,
 * because the browser may miss requests while a page's last route is removed.
 */
export async function interceptNextRequest(
  page: Page,
  address: RegExp,
  handle: (route: Route) => unknown,
): Promise<void> {
  let isOver = false;
  await page.route(address, route => {
    if (isOver) return route.fallback();
    isOver = true;
    return handle(route);
  });
}

/**
 * Returns the window that a press opens for a page whose URL must be requested first. The response
 * arrives only after the window has opened, because Safari blocks windows that open later.
 */
export async function openWindowBeforeResponse(
  page: Page,
  address: RegExp,
  pressButton: () => Promise<void>,
): Promise<Page> {
  const opened = page.context().waitForEvent('page');
  await interceptNextRequest(page, address, async route => {
    await opened;
    await route.fallback();
  });
  await pressButton();
  return opened;
}

export async function waitUntilClosed(page: Page): Promise<void> {
  if (!page.isClosed()) await page.waitForEvent('close');
}

/** Whether `wait` ends before its timeout. Rejects if `wait` fails for another reason. */
export const endsBeforeTimeout = (wait: Promise<unknown>): Promise<boolean> =>
  wait.then(
    () => true,
    error => (error instanceof errors.TimeoutError ? false : Promise.reject(error)),
  );

/** Repeats an action until `promise` settles. Resolves after the last action has ended. */
export async function repeatUntil(action: () => unknown, promise: Promise<unknown>): Promise<void> {
  let isOver = false;
  const end = () => (isOver = true);
  promise.then(end, end);
  while (!isOver) {
    await action();
    await pause(200);
  }
  await promise;
}

/** Reports a 2 - 0 win in the open match room, and waits until the room shows the result. */
export async function winTwoRounds(page: Page): Promise<void> {
  await press(page, 'Set result');
  for (const round of [1, 2]) {
    const fields = page.getByLabel(new RegExp(`^Round ${round}, `));
    await fields.first().fill('13');
    await fields.last().fill('7');
  }
  await press(page, 'Submit Results');
  await page.getByTestId('score').filter({hasText: '2 - 0'}).waitFor();
}
