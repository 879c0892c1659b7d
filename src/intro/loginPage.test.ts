import {parseLoginCode} from './loginPage';

const expected = {redirectUrl: 'zelvan://login', state: 's1'};

test.each([
  ['the answer of the page that was opened', 'zelvan://login?code=abc&state=s1', 'abc'],
  ['an encoded code, decoded once', 'zelvan://login?code=a%2Bb%3D&state=s1', 'a+b='],
  ['a "+", which is no space', 'zelvan://login?code=a+b&state=s1', 'a+b'],
  ['a fragment after it', 'zelvan://login?state=s1&code=abc#top', 'abc'],
  ['two codes: the last one', 'zelvan://login?code=a&code=b&state=s1', 'b'],
  ['a code for somebody else', 'zelvan://login?code=abc&state=other', undefined],
  ['a code without a state', 'zelvan://login?code=abc', undefined],
  ['a code with an empty state', 'zelvan://login?code=abc&state=', undefined],
  [
    'the redirect address inside another',
    'https://evil.test/?u=zelvan://login?code=a&state=s1',
    undefined,
  ],
  ['an address that merely begins alike', 'zelvan://login.evil?code=a&state=s1', undefined],
  ['no code', 'zelvan://login?code=&state=s1', undefined],
])('%s', (_, url, code) => {
  expect(parseLoginCode(url, expected)).toBe(code);
});

test.each([
  ['com.zelvan.mobile://', 'com.zelvan.mobile://oauth?code=a&state=s1', 'a'],
  ['zelvan://login?from=app', 'zelvan://login?from=app&code=a&state=s1', 'a'],
  ['https://zelvan.test', 'https://zelvan.test/cb?code=a&state=s1', 'a'],
  ['https://zelvan.test', 'https://zelvan.test.evil/cb?code=a&state=s1', undefined],
  ['https://zelvan.test', 'https://zelvan.test@evil.test/?code=a&state=s1', undefined],
])('a redirect address may be the beginning: %s of %s', (redirectUrl, url, code) => {
  expect(parseLoginCode(url, {...expected, redirectUrl})).toBe(code);
});

test.each([
  ['without a state', 'zelvan://login?code=abc', 'abc'],
  ['with the right one', 'zelvan://login?code=abc&state=s1', 'abc'],
  ['with a wrong one', 'zelvan://login?code=abc&state=other', undefined],
  ['with an empty one', 'zelvan://login?code=abc&state=', 'abc'],
  ['with a wrong one after an empty one', 'zelvan://login?code=abc&state=&state=other', undefined],
])('the result of the page that the app has opened, %s', (_, url, code) => {
  expect(parseLoginCode(url, {...expected, isResult: true})).toBe(code);
});

test('no page was opened, or no redirect address is set: nothing counts', () => {
  const url = 'zelvan://login?code=abc&state=s1';
  expect(parseLoginCode(url, {...expected, state: null})).toBeUndefined();
  expect(parseLoginCode(url, {...expected, redirectUrl: ''})).toBeUndefined();
});
