/*
 * Checks how settings get from the environment through the app config into the published
 * configuration. The first test passes a literal build to `makeConfiguration` and reads back what
 * was published. The others load the app config with a prepared `process.env`, and check which
 * settings it fills in, rejects or leaves out. The last one covers the `env` helper. Modules read
 * the environment while they load, so each test must prepare it before its first `require`.
 */
import {findMissingSettings, makeConfiguration, publishConfiguration} from './configuration';

const published = (name: string) => (globalThis as Record<string, unknown>)[name];

test('settings of the build override derived ones', () => {
  const build = {
    ZELVAN_API_BASE_URL: '"https://api.zelvan.test/"',
    __HUB_HOST__: 'https://hubs.zelvan.test',
    __CDN_URL__: 'https://cdn.zelvan.test/app/',
    APP_ZELVAN_EDGE_URL: 'wss://edge.zelvan.test/v1/ws/',
    __OAUTH_WEB_REDIRECT_URL__: 'https://zelvan.test/login/',
    __IS_TEST_ENV__: 'false',
  };
  publishConfiguration(makeConfiguration(build, false));
  expect(process.env.ZELVAN_API_BASE_URL).toBe('https://api.zelvan.test');
  expect(published('__AUTH_HOST__')).toBe('https://api.zelvan.test/auth');
  expect(published('__HUB_HOST__')).toBe('https://hubs.zelvan.test');
  expect(published('__EMOJIS_BASE_URL__')).toBe('https://cdn.zelvan.test/app/static/emojis');
  // WebSocket addresses and redirect URLs keep their trailing slash.
  expect(published('APP_ZELVAN_EDGE_URL')).toBe('wss://edge.zelvan.test/v1/ws/');
  expect(published('__OAUTH_WEB_REDIRECT_URL__')).toBe('https://zelvan.test/login/');
  // The build's string 'false' becomes a real boolean, because as a string it would be truthy.
  expect(published('__IS_TEST_ENV__')).toBe(false);
  expect(published('__IS_DEPLOYMENT__')).toBe(true);
  expect(published('__SENTRY_ENABLED__')).toBe('true');
});

describe('a build', () => {
  const {env} = process;
  // Without a reset, `require` would return the app config that an earlier test evaluated with a
  // different environment.
  beforeEach(() => {
    jest.resetModules();
    process.env = {
      ...env,
      __ZELVAN_ENV__: 'stage',
      __TEST_PASSWORD__: 'hidden',
      __OAUTH_CLIENT_SECRET__: 'hidden',
    };
  });
  afterAll(() => {
    process.env = env;
  });
  const release = {
    __ZELVAN_ENV__: 'prod',
    __ANDROID_PACKAGE__: 'com.zelvan.mobile',
    __IOS_BUNDLE_ID__: 'com.zelvan.mobile',
  };
  // The config is evaluated by the first call after a module reset. Further calls in the same test
  // return the cached result, so changing `process.env` between them has no effect without another
  // reset.
  const build = (): Record<string, string> => require('../../../app.config').default.extra.settings;

  test('has defaults for all settings only if it uses the sandbox', () => {
    expect(findMissingSettings(build(), 'ios')).toEqual([]);
    jest.resetModules();
    // The single space checks that a blank value counts as missing, because `findMissingSettings`
    // trims values before testing them.
    process.env = {...release, APP_ZELVAN_OPEN_API_BASE_URL: ' '} as never;
    expect(findMissingSettings(build(), 'ios')).toEqual([
      'ZELVAN_API_BASE_URL',
      'APP_ZELVAN_OPEN_API_BASE_URL',
      'APP_ZELVAN_EDGE_URL',
      '__XMPP_DOMAIN__',
      '__XMPP_WS_HOST__',
      '__XMPP_REST_HOST__',
      '__OAUTH_URL__',
      '__OAUTH_IOS_CLIENT_ID__',
      '__OAUTH_IOS_REDIRECT_URL__',
      '_ZELVAN_DOMAIN_',
      '__TURNSTILE_SCRIPT_URL__',
      '_TURNSTILE_SITEKEY_',
      '__CDN_URL__',
      '__CORPORATE_SITE_URL__',
    ]);
  });

  // Each row adds one setting to the release environment, or replaces one there, so that this
  // setting alone causes the failure.
  test.each([
    ['__ZELVAN_ENV__', ''],
    ['ZELVAN_API_BASE_URL', '"HTTP://api.zelvan.test"'],
    ['__XMPP_WS_HOST__', 'ws://chat.zelvan.test'],
    ['__IS_TEST_ENV__', 'true'],
    ['__XMPP_DOMAIN__', 'chat.zelvan.test'],
    ['_TURNSTILE_SITEKEY_', 'sandbox'],
    ['__OAUTH_ANDROID_CLIENT_ID__', ' "zelvan-android"'],
    ['__HIDDEN_GAMES__', 'ZW1iZXJmYWxs'],
    ['__ANDROID_PACKAGE__', ''],
    ['__IOS_BUNDLE_ID__', 'com.zelvan.sandbox'],
    ['__OAUTH_ANDROID_REDIRECT_URL__', 'https://zelvan.test/done'],
    ['__OAUTH_IOS_REDIRECT_URL__', 'com.zelvan.mobile'],
  ])('for production fails with %s=%s', (name, value) => {
    // Replace the whole environment, because other tests publish their settings to `process.env`.
    process.env = {...release, [name]: value} as never;
    // `toThrow` with a string looks for it within the message, so the error has to mention the
    // rejected setting by name.
    expect(build).toThrow(name);
  });

  test('for a phone uses the sandbox at the address in SANDBOX_HOST', () => {
    process.env = {__ZELVAN_ENV__: 'stage', SANDBOX_HOST: '192.0.2.7'} as never;
    expect(build().__XMPP_WS_HOST__).toBe('ws://192.0.2.7:4600/websocket');
    expect(Object.values(build()).join()).not.toContain('localhost:4600');
  });

  test('can define the gateway under its second name', () => {
    const address = 'https://api.zelvan.test';
    // The first name is empty rather than absent, so the lookup must skip empty strings too and go
    // on to the second name.
    Object.assign(process.env, {ZELVAN_API_BASE_URL: '', APP_ZELVAN_API_BASE_URL: address});
    expect(findMissingSettings(build(), 'ios')).toEqual([]);
    expect(makeConfiguration(build(), false).__BASE_URL__).toBe(address);
  });

  test('only contains the secrets of the password sign-in if it is for tests', () => {
    // Both secrets have the same value, so this one check covers the two of them.
    expect(Object.values(build())).not.toContain('hidden');
    jest.resetModules();
    process.env.__IS_TEST_ENV__ = 'true';
    const secrets = {__TEST_PASSWORD__: 'hidden', __OAUTH_CLIENT_SECRET__: 'hidden'};
    expect(build()).toMatchObject(secrets);
  });

  // The last column is either the returned value or a part of the error message. For example,
  // without CI, '' gives the fallback, but ' ' is truthy, gets past the first check and is then
  // reported as EMPTY.
  test.each([
    [undefined, [undefined, undefined], undefined],
    [undefined, ['', 'fallback'], 'fallback'],
    [undefined, [' ', 'fallback'], 'EMPTY'],
    ['false', [undefined, undefined], undefined],
    ['true', [undefined, undefined], 'NOT found'],
    ['true', [undefined, 'fallback'], 'fallback'],
    ['true', ['', 'fallback'], 'EMPTY'],
  ])('reads settings with CI=%p and %p: %p', (ci, [value, fallback], expected) => {
    if (ci === undefined) delete process.env.CI;
    else process.env.CI = ci;
    // `env` decides whether it runs on CI while its module loads, so the `require` has to come
    // after `CI` is set.
    const read = () => require('./env').env(value, fallback);
    // Only the uppercase words mark an expected error. 'fallback' and undefined don't match and
    // are compared as results.
    if (expected?.match(/EMPTY|NOT/)) expect(read).toThrow(expected);
    else expect(read()).toBe(expected);
  });
});
