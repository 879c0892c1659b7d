/** Settings from the native build, as strings by name. */
export type BuildSettings = Readonly<Record<string, string | undefined>>;

type Configuration = Record<string, string | boolean | undefined>;

/** Returns the names of required settings that the build doesn't define. */
export function findMissingSettings(build: BuildSettings, platform: string): string[] {
  const required = [
    '__ZELVAN_ENV__',
    'ZELVAN_API_BASE_URL',
    'APP_ZELVAN_OPEN_API_BASE_URL',
    'APP_ZELVAN_EDGE_URL',
    '__XMPP_DOMAIN__',
    '__XMPP_WS_HOST__',
    '__XMPP_REST_HOST__',
    '__OAUTH_URL__',
    `__OAUTH_${platform.toUpperCase()}_CLIENT_ID__`,
    `__OAUTH_${platform.toUpperCase()}_REDIRECT_URL__`,
    '_ZELVAN_DOMAIN_',
    '__TURNSTILE_SCRIPT_URL__',
    '_TURNSTILE_SITEKEY_',
    '__CDN_URL__',
    '__CORPORATE_SITE_URL__',
  ];
  // `getGatewayUrl` also finds the URL if the build calls it `APP_ZELVAN_API_BASE_URL`.
  const settings: BuildSettings = {...build, ZELVAN_API_BASE_URL: getGatewayUrl(build)};
  return required.filter(name => !settings[name]?.trim());
}

/** Returns the URL of the REST gateway, which builds can define under either of two names. */
const getGatewayUrl = (build: BuildSettings): string =>
  build.ZELVAN_API_BASE_URL || build.APP_ZELVAN_API_BASE_URL || '';

/**
 * Removes the slash at the end of a URL, because the app appends paths and the gateway rejects
 * `//`. Redirect URLs stay unchanged, because the login service compares them exactly.
 */
const removeTrailingSlash = ([name, value]: [string, string | undefined]) => [
  name,
  name.endsWith('_REDIRECT_URL__') ? value : value?.replace(/^("?https?:.*?)\/+("?)$/i, '$1$2'),
];

function getBuildTypeSettings(isDevelopment: boolean): Configuration {
  return {
    env: isDevelopment ? 'development' : 'production',
    __IS_DEPLOYMENT__: !isDevelopment,
    __IS_NOT_DEPLOYMENT__: isDevelopment,
    __IS_NOT_NODE_TEST__: true,
    __SENTRY_ENABLED__: 'true',
    // Any non-empty string turns off the colored labels in the console, even "false".
    __SIMPLE_CONSOLE__: 'false',
  };
}

function getServiceUrls(build: BuildSettings): Configuration {
  const gateway = getGatewayUrl(build);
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

/** Returns all settings that the app reads. Settings from the build override derived ones. */
export function makeConfiguration(
  buildSettings: BuildSettings,
  isDevelopment: boolean,
): Configuration {
  const build: BuildSettings = Object.fromEntries(
    Object.entries(buildSettings).map(removeTrailingSlash),
  );
  return {
    ...getBuildTypeSettings(isDevelopment),
    ...getServiceUrls(build),
    ...build,
    __IS_TEST_ENV__: build.__IS_TEST_ENV__ === 'true',
    __MOCK_ENABLED__: build.__MOCK_ENABLED__ === 'true',
  };
}

/**
 * Publishes each setting as a global variable and in `process.env`. This must run before the first
 * import of a module that reads settings.
 */
export function publishConfiguration(configuration: Configuration): void {
  for (const [key, value] of Object.entries(configuration)) {
    const name = key.replace(/^process\.env\./, '');
    const published = typeof value === 'string' ? value.replaceAll('"', '') : value;
    (globalThis as Record<string, unknown>)[name] = published;
    (process.env as Record<string, unknown>)[name] = published;
  }
}
