import {readFileSync} from 'node:fs';
import {parseEnv} from 'node:util';

/** A build of the app for the platform of an evening. Nothing listens there: no port is opened. */
export const SETTINGS = parseEnv(
  readFileSync('.env.example', 'utf8').replaceAll('localhost:4600', 'platform'),
) as Record<string, string>;
