import {getSetting, isSettingEnabled} from '#/core/config/settings';
import {device} from '#/platform/device';

export interface OAuthClient {
  client_id: string;
  client_secret: string;
}

const PREFIX = `__OAUTH_${device.platform.toUpperCase()}`;

/**
 * Returns the OAuth client for token requests. Test builds use a client that supports signing in
 * with a password.
 */
export function getOAuthClient(): OAuthClient {
  const prefix = isSettingEnabled('__IS_TEST_ENV__') ? '__OAUTH' : PREFIX;
  return {
    client_id: getSetting(`${prefix}_CLIENT_ID__`),
    client_secret: getSetting(`${prefix}_CLIENT_SECRET__`),
  };
}

/** Returns the OAuth client of the login page, and the URL to which that page redirects. */
export function getLoginPageClient(): OAuthClient & {redirectUrl: string} {
  return {
    client_id: getSetting(`${PREFIX}_CLIENT_ID__`),
    client_secret: getSetting(`${PREFIX}_CLIENT_SECRET__`),
    redirectUrl: getSetting(`${PREFIX}_REDIRECT_URL__`),
  };
}
