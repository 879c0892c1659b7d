import {readFileSync} from 'node:fs';
import {parseEnv} from 'node:util';

/**
 * The build settings of the simulated app. No port is open at these addresses, because the
 * simulated network handles all requests. Analytics are off, because they would send requests every
 * few seconds.
 */
export const SETTINGS: Record<string, string> = {
  ...parseEnv(readFileSync('.env.example', 'utf8').replaceAll('localhost:4600', 'platform')),
  APP_ANALYTICS_URI: '',
  // Turn error reports on, because the simulation checks them.
  __SENTRY_ENABLED__: 'true',
  __IS_DEPLOYMENT__: 'true',
};
