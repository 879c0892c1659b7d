/**
 * Simulates launches of the app by loading `links` anew, while the phone keeps reporting the same
 * invite as the initial link. Whatever one launch leaves for the next passes through `mockKept`,
 * which isn't cleared between tests. A fake clock decides whether the player has seen the link's
 * screen for long enough.
 */
const INVITE = 'https://zelvan.test/en/inv/winter-cup';

// Simulates storage that survives a restart of the app.
const mockKept = new Map<string, string>();
// Jest moves this call to the top of the file, and only lets the factory use outer variables whose
// names start with "mock".
jest.mock('./keyValueStorage', () => ({
  keyValueStorage: {
    get: async (key: string) => mockKept.get(key) ?? null,
    set: async (key: string, value: string) => mockKept.set(key, value),
    remove: async (key: string) => mockKept.delete(key),
  },
}));
jest.mock('./inAppBrowser', () => ({}));
jest.mock('expo', () => ({reloadAppAsync: async () => {}}));

function startApp() {
  // This gives the variables in `links` their initial values again, as a new launch does. The
  // modules must be required afterwards, so that the spy and `layoutDirection` share their
  // instances with `links`.
  jest.resetModules();
  const {Linking}: typeof import('react-native') = require('react-native');
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(INVITE);
  const {links}: typeof import('./links') = require('./links');
  const {layoutDirection}: typeof import('./layoutDirection') = require('./layoutDirection');
  return {links, restart: () => layoutDirection.restartWith(true)};
}

// The screen opens at 0, so at 60,000 ms it is past the limit of 10,000 and the link is ignored,
// but at 1000 ms it isn't. A waiting link counts as shown at Infinity, which no time exceeds.
test.each([
  ['the link was opened a minute ago', false, 60_000, null],
  ['the link was opened a second ago', false, 1000, INVITE],
  ['the link is waiting for a sign-in', true, 60_000, INVITE],
])(
  'after a restart for Arabic, opens a link again only if necessary: %s',
  async (_, isWaiting, msLater, expected) => {
    const now = jest.spyOn(Date, 'now').mockReturnValue(0);
    const {links, restart} = startApp();
    expect(await links.getInitialUrl()).toBe(INVITE);
    links.setHasPendingLink(isWaiting);
    now.mockReturnValue(msLater);
    await restart();

    const restarted = startApp().links;
    // The first call removes the stored link, so the second one relies on the promise that `links`
    // keeps.
    expect([await restarted.getInitialUrl(), await restarted.getInitialUrl()]).toEqual([
      expected,
      expected,
    ]);
    // If the player taps the same link again, the app must open it again.
    expect(await startApp().links.getInitialUrl()).toBe(INVITE);
  },
);

test('only reports new links after the root view was mounted again', async () => {
  const {links} = startApp();
  // Removing the only listener is how `links` notices that the root view was unmounted.
  const takeDown = () => links.onUrl(() => undefined)();
  expect(await links.getInitialUrl()).toBe(INVITE);
  takeDown();
  expect(await links.getInitialUrl()).toBeNull();

  const {Linking}: typeof import('react-native') = require('react-native');
  const page = 'https://zelvan.test/en/hub/h1';
  // Calls the handler that `links` registered while loading. As nobody is listening, the page is
  // kept as the missed link, which takes precedence over the initial one.
  for (const [, open] of jest.mocked(Linking.addEventListener).mock.calls) open({url: page});
  expect(await links.getInitialUrl()).toBe(page);
  takeDown();
  expect(await links.getInitialUrl()).toBeNull();
});

test('does not open an old link after a second restart', async () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  // The first restart stores the invite because 60 seconds have passed. The second launch takes it
  // out, and its restart stores it again only because it equals the ignored link, as the clock
  // stands still.
  for (const expected of [INVITE, null, null]) {
    const {links, restart} = startApp();
    expect(await links.getInitialUrl()).toBe(expected);
    links.setHasPendingLink(false);
    if (expected) now.mockReturnValue(60_000);
    await restart();
  }
});

test('Android can open a link whose first letter is a capital', async () => {
  const {links} = startApp();
  const {Linking}: typeof import('react-native') = require('react-native');
  const canOpen = jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  expect(await links.canOpen('Https://Zelvan.test/En')).toBe(true);
  expect(canOpen).toHaveBeenCalledWith('https://Zelvan.test/En');
});
