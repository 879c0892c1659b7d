import {execFileSync} from 'node:child_process';
import {createHash} from 'node:crypto';
import {existsSync, readdirSync, readFileSync, statSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {parseEnv} from 'node:util';

export const EXPORTED = 'dist';

const STAMP = join(EXPORTED, '.sources');
const FOLDERS = ['src', 'catalogs', 'public'];
const FILES = [
  ...['index.ts', 'app.config.ts', '.env.example'],
  ...['metro.config.js', 'babel.config.js', 'package-lock.json'],
];

function stampOfSources(): string {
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

/** Runs Expo's tool with the sandbox's settings, whatever the environment and `.env` say. */
export function expo(args: string[], settings: Record<string, string> = {}, cwd = '.'): void {
  // What Jest says of itself would make the bundler think that it is tested.
  const ofJest = ['NODE_ENV', 'JEST_WORKER_ID'];
  const own = Object.keys(parseEnv(readFileSync('.env.example', 'utf8')));
  const inherited = Object.entries(process.env).filter(
    ([name]) => ![...ofJest, ...own].includes(name),
  );
  const env = {
    ...Object.fromEntries(inherited),
    ...{__ZELVAN_ENV__: 'stage', __MIXPANEL_KEY__: 'sandbox', ...settings},
    ...{EXPO_NO_DOTENV: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'},
  } as unknown as NodeJS.ProcessEnv;
  execFileSync(process.execPath, ['node_modules/expo/bin/cli', ...args], {cwd, env, stdio: 'pipe'});
}

/** Not minified: that is quicker, and errors and counts of draws keep their names. */
export function exportApp(platform: 'web' | 'all'): void {
  const stamp = stampOfSources();
  // After a small change, starting workers would cost more than they save.
  const workers = platform === 'web' && existsSync(STAMP) ? ['--max-workers', '1'] : [];
  const args = ['--platform', platform, '--no-minify', '--output-dir', EXPORTED, ...workers];
  expo(['export', ...args], {NAME_MODULES: '1'});
  writeFileSync(STAMP, stamp);
}

/** Builds the app for browsers, unless the last build is still that of the sources. */
export function exportIfChanged(): void {
  if (!existsSync(STAMP) || readFileSync(STAMP, 'utf8') !== stampOfSources()) exportApp('web');
}
