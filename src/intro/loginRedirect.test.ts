/**
 * Follows the login `state` through page results, links and app restarts. Each simulated start
 * loads the module anew, while `localStorage` carries over, as it would on a device. The tests
 * create a `state`, build redirects from it, and compare the codes that reach `dispatch`.
 */
const REDIRECT = 'http://app.test/done';
const createRedirectUrl = (state: string, code: string) =>
  `${REDIRECT}?code=${code}&state=${state}`;

/** Simulates an app start. `codes` contains the codes with which the app has signed in. */
function startApp() {
  // The module keeps the pending and the handled `state` in variables. Resetting the registry
  // before `require` gives each start its own empty copies, so only stored values survive.
  jest.resetModules();
  const {createLoginState, handleLoginRedirect} =
    require('./loginRedirect') as typeof import('./loginRedirect');
  const codes: string[] = [];
  const dispatch = (action: unknown) =>
    codes.push((action as {payload: {code: string}}).payload.code);
  const take = (url: string, options?: {isResult: boolean}) =>
    handleLoginRedirect(url, dispatch as never, options);
  return {codes, createLoginState, take};
}

beforeEach(() => {
  localStorage.clear();
  Object.assign(globalThis, {__OAUTH_WEB_REDIRECT_URL__: REDIRECT, __IS_NOT_NODE_TEST__: false});
});

test('handles a redirect only once if it arrives both as a result and as a link', async () => {
  const {codes, createLoginState, take} = startApp();
  const url = createRedirectUrl(await createLoginState(), 'first');
  // The second call starts before the first has finished. It is still ignored, because the `state`
  // is marked as handled before the sign-in is dispatched, and not after the storage was cleared.
  await Promise.all([take(url), take(url)]);
  await take(url);
  expect(codes).toEqual(['first']);

  // After a failed sign-in, only the redirect from the next login page counts.
  const next = createRedirectUrl(await createLoginState(), 'second');
  // The old `url` fails because its `state` no longer matches. The first `next` signs in, and the
  // second one finds its `state` already handled.
  for (const link of [url, next, url, next]) await take(link);
  expect(codes).toEqual(['first', 'second']);
});

test('accepts a redirect without a state only as the result of the login page', async () => {
  const {codes, createLoginState, take} = startApp();
  await createLoginState();
  await take(`${REDIRECT}?code=stranger`);
  await take(`${REDIRECT}?code=own`, {isResult: true});
  expect(codes).toEqual(['own']);
});

test('signs in once at the next start if the phone ended the app during the login', async () => {
  const url = createRedirectUrl(await startApp().createLoginState(), 'late');
  const codes = [];
  // Both starts exist before the first redirect is taken. The second has nothing in memory that
  // marks the `state` as handled, so it ignores the link only because the first removed the stored
  // value.
  for (const app of [startApp(), startApp()]) {
    await app.take(url);
    codes.push(...app.codes);
  }
  expect(codes).toEqual(['late']);
});

test('accepts the redirect from an abandoned login page that Android shows again', async () => {
  const url = createRedirectUrl(await startApp().createLoginState(), 'left');
  const {codes, createLoginState, take} = startApp();
  // The first press takes the `state` from storage and the second from memory. Both must return
  // the old value, or the abandoned page's redirect would be rejected.
  for (let press = 0; press < 2; press++) await createLoginState();
  await take(url);
  expect(codes).toEqual(['left']);
  expect(url).not.toBe(createRedirectUrl(await createLoginState(), 'left'));
});

test("signs in even if the phone's storage is full", async () => {
  const {codes, createLoginState, take} = startApp();
  // Only the first write fails. The redirect is still accepted, because the `state` is also kept
  // in memory.
  jest.spyOn(localStorage, 'setItem').mockImplementationOnce(() => {
    throw new Error('The phone is full');
  });
  await take(createRedirectUrl(await createLoginState(), 'full'));
  expect(codes).toEqual(['full']);
});
