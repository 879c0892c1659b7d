/*
 * Checks which redirect URLs yield a login code and which yield undefined. The tables cover, in
 * turn, links, the comparison with the redirect URL, and results of a page that the app opened
 * itself. All cases share one expected `state`, so a case differs from its neighbors only in the
 * URL or in the option under test.
 */
import {parseLoginCode} from './loginPage';

const expected = {redirectUrl: 'zelvan://login', state: 's1'};

// `isResult` is left out here, so these URLs count as links and need the right `state`. In the
// case with "a%2Bb%3D", decoding once gives "a+b=", and decoding again would turn the "+" into a
// space.
test.each([
  ['accepts the redirect from the opened page', 'zelvan://login?code=abc&state=s1', 'abc'],
  ['decodes an encoded code only once', 'zelvan://login?code=a%2Bb%3D&state=s1', 'a+b='],
  ['keeps a "+" in the code', 'zelvan://login?code=a+b&state=s1', 'a+b'],
  ['ignores a fragment after the code', 'zelvan://login?state=s1&code=abc#top', 'abc'],
  ['uses the last one of two codes', 'zelvan://login?code=a&code=b&state=s1', 'b'],
  ['rejects a code with a different state', 'zelvan://login?code=abc&state=other', undefined],
  ['rejects a code without a state', 'zelvan://login?code=abc', undefined],
  ['rejects a code with an empty state', 'zelvan://login?code=abc&state=', undefined],
  [
    'rejects the redirect URL inside another URL',
    'https://evil.test/?u=zelvan://login?code=a&state=s1',
    undefined,
  ],
  [
    'rejects a different URL that starts with the redirect URL',
    'zelvan://login.evil?code=a&state=s1',
    undefined,
  ],
  ['rejects an empty code', 'zelvan://login?code=&state=s1', undefined],
])('%s', (_, url, code) => {
  expect(parseLoginCode(url, expected)).toBe(code);
});

test.each([
  ['com.zelvan.mobile://', 'com.zelvan.mobile://oauth?code=a&state=s1', 'a'],
  ['zelvan://login?from=app', 'zelvan://login?from=app&code=a&state=s1', 'a'],
  ['https://zelvan.test', 'https://zelvan.test/cb?code=a&state=s1', 'a'],
  ['https://zelvan.test', 'https://zelvan.test.evil/cb?code=a&state=s1', undefined],
  ['https://zelvan.test', 'https://zelvan.test@evil.test/?code=a&state=s1', undefined],
])('compares the redirect URL %s with the start of %s', (redirectUrl, url, code) => {
  expect(parseLoginCode(url, {...expected, redirectUrl})).toBe(code);
});

// Empty states are dropped before the comparison, so `state=` counts as missing. In
// `state=&state=other`, "other" remains and must match.
test.each([
  ['without a state', 'zelvan://login?code=abc', 'abc'],
  ['with the right state', 'zelvan://login?code=abc&state=s1', 'abc'],
  ['with a wrong state', 'zelvan://login?code=abc&state=other', undefined],
  ['with an empty state', 'zelvan://login?code=abc&state=', 'abc'],
  [
    'with a wrong state after an empty one',
    'zelvan://login?code=abc&state=&state=other',
    undefined,
  ],
])('checks a result of the opened login page %s', (_, url, code) => {
  expect(parseLoginCode(url, {...expected, isResult: true})).toBe(code);
});

// An empty redirect URL needs its own check, because every string starts with an empty one.
test('rejects every code if no login page was opened or no redirect URL is set', () => {
  const url = 'zelvan://login?code=abc&state=s1';
  expect(parseLoginCode(url, {...expected, state: null})).toBeUndefined();
  expect(parseLoginCode(url, {...expected, redirectUrl: ''})).toBeUndefined();
});
