import {errors, type Page, type Route} from 'playwright-core';
import type {navigationRef} from '#/navigation/navigationService';
import type {RouteParams} from '#/navigation/routes/params';
import type {Sandbox} from '#sandbox/sandbox';
import {createOpenRouteAction} from '../tests/createOpenRouteAction';
import {pause} from '../tests/pause';
import type {getAllVisits} from '../tests/visit';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

/** Of several with one name the one that lies on top: what is below stays mounted. */
const getButton = (page: Page, name: string) =>
  page.getByRole('button', {name, exact: true}).filter({visible: true}).last();

export const press = (page: Page, name: string) => getButton(page, name).click();
export const seeButton = (page: Page, name: string) => getButton(page, name).waitFor();

const getVisibleText = (page: Page, text: string | RegExp) =>
  page.getByText(text, {exact: true}).filter({visible: true}).first();

/** Waits for a whole text, or until it is gone. */
export const see = (page: Page, text: string | RegExp) => getVisibleText(page, text).waitFor();
export const seeNoMore = (page: Page, text: string | RegExp) =>
  getVisibleText(page, text).waitFor({state: 'detached'});

/** Walks the login page in its own window, as the demo player unless told otherwise. */
export async function signIn(page: Page, nickname = 'demo'): Promise<void> {
  const opened = page.waitForEvent('popup');
  await press(page, 'Login');
  const login = await opened;
  await login.getByLabel('Nickname').fill(nickname);
  await login.getByLabel('Password').fill('demo');
  await press(login, 'Continue');
}

/** The topmost that reads so, or that screen readers call so. */
export const getByTextOrLabel = (page: Page, name: string | RegExp) =>
  page
    .getByText(name, {exact: true})
    .or(page.getByLabel(name, {exact: true}))
    .and(page.locator(':not([data-testid=coveredTab] *)'))
    .filter({visible: true})
    .last();

/** Presses what is no button. */
export const tap = (page: Page, name: string | RegExp) => getByTextOrLabel(page, name).click();

/** Opens a route of the signed-in app at once, above the tabs and nothing else but `below`. */
export async function openRoute<Name extends keyof RouteParams>(
  page: Page,
  name: Name,
  params?: RouteParams[Name],
  below?: Parameters<typeof createOpenRouteAction>[2],
): Promise<void> {
  await page.evaluate(
    action => zelvanRemoteControl.navigation.dispatch(action),
    createOpenRouteAction(name, params, below),
  );
}

/** Opens a route as tests/visits does, and stops wherever there is something to see. */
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
 * Takes the next call to an address out of the app's hands. The route itself stays: while a page
 * loses its last one, the browser may report no call, and a test would wait for it in vain.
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

/** Whether a wait has ended before its limit. Any other failure stays one. */
export const endsBeforeTimeout = (wait: Promise<unknown>): Promise<boolean> =>
  wait.then(
    () => true,
    error => (error instanceof errors.TimeoutError ? false : Promise.reject(error)),
  );

/** Does a thing again and again until a wait has ended. None is under way afterwards. */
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

/** Types a result into the form of an open match room, which then shows it. */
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
