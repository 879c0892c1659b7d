import {execFileSync} from 'node:child_process';
import {createHash} from 'node:crypto';
import {existsSync, readdirSync, readFileSync, statSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {parseEnv} from 'node:util';

export const EXPORT_FOLDER = 'dist';

const STAMP_FILE = join(EXPORT_FOLDER, '.sources');
const FOLDERS = ['src', 'catalogs', 'public', 'patches'];
const FILES = [
  ...['index.ts', 'app.config.ts', '.env.example'],
  ...['metro.config.js', 'babel.config.js', 'package-lock.json'],
];

function createSourcesStamp(): string {
  const inFolders = FOLDERS.flatMap(folder =>
    readdirSync(folder, {recursive: true, encoding: 'utf8'}).map(name => join(folder, name)),
  );
  const hash = createHash('sha1');
  for (const path of [...FILES, ...inFolders].filter(name => !name.includes('.test.'))) {
    const file = statSync(path);
    if (file.isFile()) hash.update(`${path} ${file.mtimeMs}\n`);
  }
  return hash.digest('hex');
}

/** Runs an Expo command with the sandbox's settings, regardless of the environment and `.env`. */
export function runExpo(args: string[], settings: Record<string, string> = {}, cwd = '.'): void {
  // Jest sets these variables. If Expo inherited them, the bundler would create a build for tests.
  const jestVariables = ['NODE_ENV', 'JEST_WORKER_ID'];
  const sandboxSettings = Object.keys(parseEnv(readFileSync('.env.example', 'utf8')));
  const inherited = Object.entries(process.env).filter(
    ([name]) => ![...jestVariables, ...sandboxSettings].includes(name),
  );
  const env = {
    ...Object.fromEntries(inherited),
    ...{__ZELVAN_ENV__: 'stage', __MIXPANEL_KEY__: 'sandbox', ...settings},
    ...{EXPO_NO_DOTENV: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'},
  } as unknown as NodeJS.ProcessEnv;
  execFileSync(process.execPath, ['node_modules/expo/bin/cli', ...args], {cwd, env, stdio: 'pipe'});
}

/** Builds the app for browsers, unless the sources are unchanged since the last build. */
export function exportAppIfChanged(): void {
  const stamp = createSourcesStamp();
  const hasBuild = existsSync(STAMP_FILE);
  if (hasBuild && readFileSync(STAMP_FILE, 'utf8') === stamp) return;
  // After a small change, starting more workers would take longer than the time they save.
  const workers = hasBuild ? ['--max-workers', '1'] : [];
  // Don't minify, because errors and render counts need the original names.
  const args = ['--platform', 'web', '--no-minify', '--output-dir', EXPORT_FOLDER, ...workers];
  runExpo(['export', ...args], {NAME_MODULES: '1'});
  writeFileSync(STAMP_FILE, stamp);
}
