/*
 * Checks the path from an address to a screen, and the cases where an address leads to none. The
 * website's domain is a global that is set once for all tests, while the short link tests replace
 * the network or set their own domain. One test also ties the page table to the app's
 * configuration, so the two must change together.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {getZelvanDomain, makeZelvanLink} from '#/core/webSite';
import {connectivity} from '#/platform/connectivity';
import {LINKED_PAGES} from '../../../app.config';
import {isAppEntryUrl} from './deeplinkOrOpenUrl';
import {getScreenForUrl, PAGES} from './linkedPages';
import {isShortLink, resolveShortLink} from './shortLinks';

const SITE = 'https://zelvan.test';
// The tables of `test.each` are built before this hook runs, so they use `SITE` instead of reading
// the setting.
beforeAll(() => Object.assign(globalThis, {_ZELVAN_DOMAIN_: SITE}));

/**
 * Puts 'App' where a page names no parent navigator, and stays undefined if no page matches.
 */
const open = (path: string) => {
  const target = getScreenForUrl(SITE + path);
  return target && [target.parentNavigator ?? 'App', target.screen, target.params];
};

// Paths match by their beginning, so "/name" after "o1" is ignored. For "user/u1/feed/post/p1",
// the two "*" skip "feed" and "post", which leaves the ID "p1" and the feed "u1_user".
test.each([
  ['/en/organizers/o1/name', ['App', 'Organizer', {id: 'o1'}]],
  ['/en/players/Ilmari', ['App', 'User', {nickname: 'Ilmari'}]],
  ['/pt-br/players-modal/%C3%85sa%20%261/stats/', ['App', 'User', {nickname: 'Åsa &1'}]],
  ['/en/create-team', ['App', 'CreateTeam', {}]],
  [
    '/en/cs2/room/1-m1/scoreboard',
    ['MatchroomModal', 'Matchroom', {gameId: 'cs2', matchId: '1-m1'}],
  ],
  ['/en/user/u1/feed/post/p1?utm=x', ['App', 'Post', {id: 'p1', feedId: 'u1_user'}]],
  ['/en/organizer/o1/feed/post/p1', ['App', 'Post', {id: 'p1', feedId: 'o1_organizer'}]],
  ['/en/missions/c1', ['App', 'Mission', {id: 'c1'}]],
  ['/en/championship/c1/Winter%20Cup', ['App', 'Championship', {id: 'c1'}]],
  ['/en/teams/t1?utm=x&label=Bank', ['App', 'Team', {id: 't1'}]],
  ['/en/hub/h1#rules', ['App', 'Hub', {id: 'h1'}]],
  ['/en/inv/abc', ['MatchroomModal', 'AcceptInvite', {inviteCode: 'abc'}]],
  ['/en/register-game/cs2', ['GameLibraryNavigator', 'CurrentGame', {id: 'cs2'}]],
  ['/en/cs2/tournaments', ['GameLibraryNavigator', 'CurrentGame', {id: 'cs2'}]],
  ['/en/settings/account?verifyEmail=123&x=4', ['Modal', 'VerifyEmail', {verifyCode: '123'}]],
  ['/en/settings/account', undefined],
  ['/en/settings/prizes', undefined],
  ['/en/teams', undefined],
  ['/en/user/u1', undefined],
  ['/en/hub/%', undefined],
  ['/en', undefined],
])('%s opens %j', (path, opened) => {
  expect(open(path)).toEqual(opened);
});

test.each([
  `${SITE}.evil.test/en/hub/h1`,
  `${SITE}@evil.test/en/hub/h1`,
  `${SITE}:81/en/hub/h1`,
  `https://evil.test/${SITE}/en/hub/h1`,
  `https://evil.test/?u=${SITE}/en/hub/h1`,
  'http://zelvan.test/en/hub/h1',
  'zelvan://hub/h1',
  '/en/hub/h1',
  '',
])("%s isn't a page of the website", url => {
  expect(getScreenForUrl(url)).toBeUndefined();
  // An address with the app's own scheme has no screen either, but it does count as an app entry.
  if (!url.startsWith('zelvan:')) expect(isAppEntryUrl(url)).toBe(false);
});

test.each(['..%2F..%2Fauth%2Fv1', 'h1%3Fadmin=1', 'h1%2Fmembers'])(
  "the ID %s can't add segments to a request's path",
  crafted => {
    // The ID arrives decoded, for example as "../../auth/v1". Put into the path unencoded, it
    // would make `URL` resolve the path to "/auth/v1", which fails the pattern.
    const [, , params] = open(`/en/hub/${crafted}`) ?? [];
    const {id} = params as {id: string};
    expect(new URL(`${SITE}/hubs/v1/${encodePathSegment(id)}`).pathname).toMatch(
      /^\/hubs\/v1\/[^/]+$/,
    );
  },
);

// "home" must be a whole segment, so "homeware" doesn't count.
test.each([
  ['zelvan://', true],
  ['com.zelvan.mobile://login?code=1', true],
  [`${SITE}/en/home`, true],
  [`${SITE}/open-id?state=1`, true],
  [`${SITE}/en/homeware`, false],
  ['https://shop.test/zelvan/home', false],
])('%s only opens the app: %s', (url, isSo) => {
  expect(isAppEntryUrl(url)).toBe(isSo);
});

test('Android opens exactly those pages in the app that have a screen', () => {
  // The order counts too, because `toEqual` compares the lists item by item.
  expect(LINKED_PAGES).toEqual(PAGES.map(({path}) => path));
});

test('creates links to the website in the right language', () => {
  expect(getZelvanDomain()).toBe(SITE);
  expect(makeZelvanLink('/settings/prizes', 'de')).toBe(`${SITE}/de/settings/prizes`);
  expect(makeZelvanLink('inv/abc')).toBe(`${SITE}/en/inv/abc`);
});

test('resolves a short link after a reconnect if the phone was offline', async () => {
  jest.useFakeTimers();
  let report: ((isConnected: boolean) => void) | undefined;
  jest.spyOn(connectivity, 'onChange').mockImplementation(listener => {
    report = listener;
    listener(false);
    return () => {
      report = undefined;
    };
  });
  let isOnline = false;
  globalThis.fetch = jest.fn(async () => {
    if (!isOnline) throw new Error('offline');
    return {url: `${SITE}/en/hub/h1`};
  }) as never;
  // Not awaited yet, because the promise can't settle before the connection is reported below.
  const target = resolveShortLink('https://go.test/1');
  // Runs the 500 ms pause after the first failed attempt. After that, no amount of time starts a
  // second attempt, only the report of a connection.
  await jest.advanceTimersByTimeAsync(600_000);
  isOnline = true;
  report?.(true);
  expect(await target).toBe(`${SITE}/en/hub/h1`);
  // The mock clears `report` on unsubscribing, so this proves that the listener was removed.
  expect(report).toBeUndefined();
  jest.useRealTimers();
});

// The domain must be followed directly by a slash. In the last two addresses a "." or "@" follows,
// which makes the real host a different one.
test.each([
  ['https://go.test/1', true],
  ['https://go.test.evil.example/1', false],
  ['https://go.test@evil.example/1', false],
])('detects whether %s is a short link: %s', (url, isOurs) => {
  Object.assign(globalThis, {__DYNAMIC_LINK_DOMAIN__: 'https://go.test'});
  expect(isShortLink(url)).toBe(isOurs);
});
