import {getSetting, isSettingEnabled} from '#/core/config/settings';
import {device} from '#/platform/device';

export interface OAuthClient {
  client_id: string;
  client_secret: string;
}

const PREFIX = `__OAUTH_${device.platform.toUpperCase()}`;

/** The client as which this phone's builds sign in; test builds use the one of the password grant. */
export function getOAuthClient(): OAuthClient {
  const prefix = isSettingEnabled('__IS_TEST_ENV__') ? '__OAUTH' : PREFIX;
  return {
    client_id: getSetting(`${prefix}_CLIENT_ID__`),
    client_secret: getSetting(`${prefix}_CLIENT_SECRET__`),
  };
}

/** The client of the login page, which sends its user back to an address of this kind of phone. */
export function getLoginPageClient(): OAuthClient & {redirectUrl: string} {
  return {
    client_id: getSetting(`${PREFIX}_CLIENT_ID__`),
    client_secret: getSetting(`${PREFIX}_CLIENT_SECRET__`),
    redirectUrl: getSetting(`${PREFIX}_REDIRECT_URL__`),
  };
}
