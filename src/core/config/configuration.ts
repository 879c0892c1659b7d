/** Settings as the native build supplies them: a flat set of named texts. */
export type BuildSettings = Readonly<Record<string, string | undefined>>;

type Configuration = Record<string, string | boolean | undefined>;

export const PACKAGE_VERSION = '0.1.0';

/** Without these the app can't show its first screen. */
const REQUIRED = [
  '__ZELVAN_ENV__',
  'ZELVAN_API_BASE_URL',
  'APP_ZELVAN_OPEN_API_BASE_URL',
  'APP_ZELVAN_EDGE_URL',
  '__OAUTH_URL__',
];

export function missingSettings(build: BuildSettings): string[] {
  return REQUIRED.filter(name => !build[name]?.trim());
}

/** What holds in every environment. The test flags become true or false; other flags stay texts. */
function baseConfiguration(build: BuildSettings, isDevelopment: boolean): Configuration {
  return {
    version: PACKAGE_VERSION,
    env: isDevelopment ? 'development' : 'production',
    __IS_DEPLOYMENT__: !isDevelopment,
    __IS_NOT_DEPLOYMENT__: isDevelopment,
    __IS_NOT_NODE_TEST__: true,
    __SIMPLE_CONSOLE__: false,
    __IS_TEST_ENV__: build.__IS_TEST_ENV__ === 'true',
    __MOCK_ENABLED__: build.__MOCK_ENABLED__ === 'true',
  };
}

/** The services behind the gateway and the content-delivery network, by their own names. */
function serviceAddresses(build: BuildSettings): Configuration {
  const gateway = build.ZELVAN_API_BASE_URL ?? '';
  const cdn = build.__CDN_URL__ ?? '';
  return {
    __BASE_URL__: gateway,
    __API_HOST__: `${gateway}/core`,
    __AUTH_HOST__: `${gateway}/auth`,
    __HUB_HOST__: `${gateway}/hubs`,
    __MONETIZATION_HOST__: `${gateway}/monetization`,
    __NOTIFICATIONS_HOST__: `${gateway}/notifications`,
    __MAIN_APP_URL__: `${build._ZELVAN_DOMAIN_ ?? ''}/en`,
    __OAUTH_GRANT_TYPE__: 'password',
    __SUBSCRIPTION_BADGE_BASE_URL__: `${cdn}/static/badges`,
    __EMOJIS_BASE_URL__: `${cdn}/static/emojis`,
  };
}

/** Everything that code may read as a setting. What the build itself names wins. */
export function makeConfiguration(build: BuildSettings, isDevelopment: boolean): Configuration {
  const base = baseConfiguration(build, isDevelopment);
  return {
    ...base,
    ...serviceAddresses(build),
    ...build,
    __IS_TEST_ENV__: base.__IS_TEST_ENV__,
    __MOCK_ENABLED__: base.__MOCK_ENABLED__,
  };
}

/**
 * Makes every setting readable as a global constant and as an entry of the process environment.
 * Runs once, before any module that reads a setting is loaded.
 */
export function publishConfiguration(configuration: Configuration): void {
  for (const [key, value] of Object.entries(configuration)) {
    const name = key.replace(/^process\.env\./, '');
    const published = typeof value === 'string' ? value.replaceAll('"', '') : value;
    (globalThis as Record<string, unknown>)[name] = published;
    (process.env as Record<string, unknown>)[name] = published;
  }
}
