import {isSet, setting} from '#/core/config/settings';
import {device} from '#/platform/device';

export interface OAuthClient {
  client_id: string;
  client_secret: string;
}

const PREFIX = `__OAUTH_${device.platform.toUpperCase()}`;

/** The client as which this phone's builds sign in; test builds use the one of the password grant. */
export function oauthClient(): OAuthClient {
  const prefix = isSet('__IS_TEST_ENV__') ? '__OAUTH' : PREFIX;
  return {
    client_id: setting(`${prefix}_CLIENT_ID__`),
    client_secret: setting(`${prefix}_CLIENT_SECRET__`),
  };
}

/** The client of the login page, which sends its user back to an address of this kind of phone. */
export function loginPageClient(): OAuthClient & {redirectUrl: string} {
  return {
    client_id: setting(`${PREFIX}_CLIENT_ID__`),
    client_secret: setting(`${PREFIX}_CLIENT_SECRET__`),
    redirectUrl: setting(`${PREFIX}_REDIRECT_URL__`),
  };
}
