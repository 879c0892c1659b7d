/*
 * Runs `signInPage.open` against a stubbed in-app browser that answers each case with the same
 * cancel result. What differs is how much time seems to pass and whether the app closes the page
 * itself, and that decides whether `links.open` gets the URL.
 */
import * as WebBrowser from 'expo-web-browser';
import {appState} from '#/platform/appState';
import {links} from '#/platform/links';
import {signInPage} from './signInPage';

// The real module is spread in first because `CANCEL` below reads its `WebBrowserResultType`.
jest.mock('expo-web-browser', () => ({
  ...jest.requireActual('expo-web-browser'),
  openAuthSessionAsync: jest.fn(),
  dismissAuthSession: jest.fn(),
}));

afterEach(() => jest.restoreAllMocks());

const URL = 'https://accounts.test/steam';
const CANCEL = {type: WebBrowser.WebBrowserResultType.CANCEL} as const;

/** What an iPhone does with the page, and whether the page then opens in the phone's browser. */
test.each<[string, () => Promise<typeof CANCEL>, boolean]>([
  ['has no window for the page', async () => CANCEL, true],
  [
    'refuses to open the page',
    () => Promise.reject(new Error('The page could not be opened')),
    true,
  ],
  [
    'shows the page until the player closes it',
    async () => {
      // The next clock reading is one second ahead, so this cancel looks like it came after a
      // visible page, unlike the immediate one in the first case.
      jest.spyOn(performance, 'now').mockReturnValueOnce(performance.now() + 1000);
      return CANCEL;
    },
    false,
  ],
  [
    'shows the page until the app closes it',
    async () => {
      signInPage.close();
      return CANCEL;
    },
    false,
  ],
])(
  'opens the phone’s browser only if needed: the iPhone %s',
  async (_, openPage, isOpenOutside) => {
    jest.mocked(WebBrowser.openAuthSessionAsync).mockImplementation(openPage);
    jest.spyOn(links, 'canOpen').mockResolvedValue(true);
    const open = jest.spyOn(links, 'open').mockResolvedValue();
    // The listener must run later, not inside `onChange`: `waitForAppReturn` calls `unsubscribe`,
    // which is assigned only once `onChange` has returned.
    jest.spyOn(appState, 'onChange').mockImplementation(listener => {
      setTimeout(listener, 0, 'active');
      return () => {};
    });
    expect(await signInPage.open(URL)).toBeUndefined();
    expect(open.mock.calls).toEqual(isOpenOutside ? [[URL]] : []);
  },
);
