// Starts the sandbox and the app in a browser. Works as the first command on a fresh clone.
import {spawn} from 'node:child_process';
import {existsSync, readFileSync} from 'node:fs';
import {dirname} from 'node:path';
import {fileURLToPath} from 'node:url';
import util from 'node:util';
import {findFreePort} from './findFreePort.mjs';
import {installPackages} from './install.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
installPackages();

const DEFAULT_APP = 'localhost:8081';
const DEFAULT_SANDBOX = 'localhost:4600';
const appPort = await findFreePort(Number(process.env.APP_PORT ?? 8081));
const sandboxPort = await findFreePort(Number(process.env.SANDBOX_PORT ?? 4600));
const app = `http://localhost:${appPort}`;
const readSettings = file => (existsSync(file) ? util.parseEnv(readFileSync(file, 'utf8')) : {});
// The variable has Expo's command ignore .env too.
const localSettings = process.env.EXPO_NO_DOTENV ? {} : readSettings('.env');
// With SANDBOX_HOST, this machine's address on the local network, a phone there is served too.
const networkAddress = process.env.SANDBOX_HOST || localSettings.SANDBOX_HOST;
const sandboxHost = `${networkAddress || 'localhost'}:${sandboxPort}`;
if (networkAddress && !DEFAULT_SANDBOX.endsWith(`:${sandboxPort}`)) {
  console.error(`
  A phone calls the sandbox at port 4600, but now it would run at ${sandboxPort}.
  Free that port first, or leave SANDBOX_HOST empty to do without the phone.
`);
  process.exit(1);
}
const sandbox = `http://${sandboxHost}`;

/** The settings that name the app or the sandbox, on the ports that they have this time. */
const urlSettings = Object.entries({...readSettings('.env.example'), ...localSettings})
  .map(([name, value]) => [
    name,
    value.replace(DEFAULT_SANDBOX, sandboxHost).replace(DEFAULT_APP, `localhost:${appPort}`),
  ])
  .filter(([, value]) => value.includes(sandboxHost) || value.includes(app));

const env = {
  // In a browser the sandbox records what would go to product analytics.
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
    ['node_modules/expo/bin/cli', 'start', '--web', '--port', String(appPort)],
    {
      env,
      // To a terminal it would show a QR code for an app in which this one can't run.
      stdio: ['ignore', 'pipe', 'inherit'],
    },
  ),
];
children[1].stdout.pipe(process.stdout);

function stop(code = 0) {
  for (const child of children) child.kill();
  process.exit(code);
}
for (const child of children) child.on('exit', code => stop(code ?? 1));
process.on('SIGINT', () => stop());
process.on('SIGTERM', () => stop());

async function waitForServer(url) {
  while (true) {
    try {
      if ((await fetch(url)).ok) return;
    } catch {
      // Not up yet.
    }
    await new Promise(resolve => setTimeout(resolve, 300));
  }
}

await Promise.all([waitForServer(app), waitForServer(`${sandbox}/login`)]);
// The app's script is built when it is first asked for. No visitor should wait for that.
console.log('Building the app ...');
const [, script] = /<script src="([^"]+)"/.exec(await (await fetch(app)).text());
// A call ends after five minutes, and a slow machine may need longer: then the browser waits.
await fetch(new URL(script, app))
  .then(response => response.arrayBuffer())
  .catch(() => {});
console.log(`
  The app:  ${app}
  Sandbox:  ${sandbox}   (finds you a match, notifies you, shows your mails)
  Sign in:  nickname "demo", password "${process.env.SANDBOX_PASSWORD ?? 'demo'}"
`);
