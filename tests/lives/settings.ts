import {readFileSync} from 'node:fs';
import {parseEnv} from 'node:util';

/**
 * A build of the app for the platform of an evening. Nothing listens there: no port is opened. It
 * does without analytics, which would speak every few seconds.
 */
export const SETTINGS: Record<string, string> = {
  ...parseEnv(readFileSync('.env.example', 'utf8').replaceAll('localhost:4600', 'platform')),
  APP_ANALYTICS_URI: '',
  // What is reported as an error is judged.
  __SENTRY_ENABLED__: 'true',
  __IS_DEPLOYMENT__: 'true',
};
