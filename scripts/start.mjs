// Starts the sandbox and a development server that shows the app in a browser. This works right
// after cloning, because missing packages are installed first.
import {spawn} from 'node:child_process';
import {existsSync, readFileSync} from 'node:fs';
import {dirname} from 'node:path';
import {createInterface} from 'node:readline';
import {fileURLToPath} from 'node:url';
import util from 'node:util';
import {findFreePort} from './findFreePort.mjs';
import {installPackages} from './install.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
await installPackages();
// Both servers run on this machine, which a company's proxy can't reach.
process.env.no_proxy = '*';

const DEFAULT_APP = 'localhost:8081';
const DEFAULT_SANDBOX = 'localhost:4600';
const appPort = await findFreePort(Number(process.env.APP_PORT ?? 8081));
const sandboxPort = await findFreePort(Number(process.env.SANDBOX_PORT ?? 4600));
const app = `http://localhost:${appPort}`;
const readSettings = file => (existsSync(file) ? util.parseEnv(readFileSync(file, 'utf8')) : {});
// If EXPO_NO_DOTENV is set, Expo ignores .env. Do the same here.
const localSettings = process.env.EXPO_NO_DOTENV ? {} : readSettings('.env');
// SANDBOX_HOST is this machine's address on the local network. If it is set, phones on that network
// can use the sandbox too.
const networkAddress = process.env.SANDBOX_HOST || localSettings.SANDBOX_HOST;
const sandboxHost = `${networkAddress || 'localhost'}:${sandboxPort}`;
if (networkAddress && !DEFAULT_SANDBOX.endsWith(`:${sandboxPort}`)) {
  console.error(`
  Phones expect the sandbox on port 4600, but this run would use port ${sandboxPort}.
  Make port 4600 available, or leave SANDBOX_HOST empty if you don't need a phone.
`);
  process.exit(1);
}
const sandbox = `http://${sandboxHost}`;

/** All settings that contain the address of the app or the sandbox, with the ports of this run. */
const urlSettings = Object.entries({...readSettings('.env.example'), ...localSettings})
  .map(([name, value]) => [
    name,
    value.replace(DEFAULT_SANDBOX, sandboxHost).replace(DEFAULT_APP, `localhost:${appPort}`),
  ])
  .filter(([, value]) => value.includes(sandboxHost) || value.includes(app));

const env = {
  // This key turns product analytics on. In a browser, the events go to the sandbox, which records
  // them.
  __MIXPANEL_KEY__: 'sandbox',
  __ZELVAN_ENV__: 'stage',
  ...localSettings,
  ...Object.fromEntries(urlSettings),
  ...process.env,
  SANDBOX_PORT: String(sandboxPort),
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  BROWSER: 'none',
};

const children = [
  spawn(
    process.execPath,
    ['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'sandbox/main.ts'],
    {
      env,
      stdio: 'inherit',
    },
  ),
  spawn(
    process.execPath,
    // Without `--localhost`, other machines could read the secrets in .env from this server.
    ['node_modules/expo/bin/cli', 'start', '--web', '--localhost', '--port', String(appPort)],
    {
      // This server is only for browsers. Don't let it download tools for phones.
      env: {...env, EXPO_UNSTABLE_HEADLESS: '1', EXPO_NO_WEB_SETUP: '0'},
      // In a terminal, Expo would print a QR code for its own app, in which this app can't run.
      stdio: ['ignore', 'pipe', 'inherit'],
    },
  ),
];

/** The start of each line that the development server prints although nothing is wrong. */
const ROUTINE_OUTPUT = [
  ...['Starting project', 'Using src/app as', 'React Compiler enabled', 'Starting Metro Bundler'],
  ...['Waiting on', 'Logs for your project', 'Web Bundled'],
  // The browser prints these four lines whenever the app starts.
  ...['Web  LOG  Running application', ' {"hydrate"', 'Development-level', 'Performance opt'],
];
const devServerOutput = createInterface({input: children[1].stdout});
devServerOutput.on('line', line => {
  const text = util.stripVTControlCharacters(line);
  if (text && !ROUTINE_OUTPUT.some(start => text.startsWith(start))) console.log(line);
});

function stop(code = 0) {
  for (const child of children) child.kill();
  process.exit(code);
}
for (const child of children) child.on('exit', code => stop(code ?? 1));
// Ctrl+C also reaches the children. Give them time to end, because `tsx` warns after a second signal.
process.on('SIGINT', () => setTimeout(stop, 500));
process.on('SIGTERM', () => stop());

async function waitForServer(url) {
  while (true) {
    try {
      if ((await fetch(url)).ok) return;
    } catch {
      // The server doesn't accept connections yet. Try again.
    }
    await new Promise(resolve => setTimeout(resolve, 300));
  }
}

await Promise.all([waitForServer(app), waitForServer(`${sandbox}/login`)]);
// The development server builds the app at the first request. Send this request now, so that the
// browser doesn't have to wait for the build.
console.log('Building the app ...');
const [, script] = /<script src="([^"]+)"/.exec(await (await fetch(app)).text());
// `fetch` fails after five minutes, and a slow machine may need longer to build. Ignore the error,
// because the build continues.
await fetch(new URL(script, app))
  .then(response => response.arrayBuffer())
  .catch(() => {});
const password = process.env.SANDBOX_PASSWORD ?? 'demo';
// Browsers don't show the app on the sandbox's page if that page has a network address.
console.log(`
  Open:     ${sandbox}   (${networkAddress ? '' : 'the app, and '}buttons that control other players)
  Sign in:  nickname "demo", password "${password}"
  App only: ${app}
`);
