// Starts the sandbox and the app in a browser. Works as the first command on a fresh clone.
import {spawn} from 'node:child_process';
import {dirname} from 'node:path';
import {fileURLToPath} from 'node:url';
import {installPackages} from './install.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
installPackages();

const appPort = process.env.APP_PORT ?? '8081';
const sandboxPort = process.env.SANDBOX_PORT ?? '4600';
const app = `http://localhost:${appPort}`;
const sandbox = `http://localhost:${sandboxPort}`;

/** Every setting that names the sandbox, on the port that it has this time. */
const settings = {
  ZELVAN_API_BASE_URL: sandbox,
  APP_ZELVAN_OPEN_API_BASE_URL: `${sandbox}/open`,
  APP_ZELVAN_EDGE_URL: `${sandbox.replace('http', 'ws')}/v1/ws`,
  __XMPP_WS_HOST__: `${sandbox.replace('http', 'ws')}/websocket`,
  __XMPP_REST_HOST__: `${sandbox}/chat`,
  APP_ANALYTICS_URI: `${sandbox}/tracker`,
  __OAUTH_URL__: `${sandbox}/login`,
  __OAUTH_WEB_REDIRECT_URL__: `${app}/login-done.html`,
  _ZELVAN_DOMAIN_: sandbox,
  __DYNAMIC_LINK_DOMAIN__: `${sandbox}/go`,
  __TURNSTILE_SCRIPT_URL__: `${sandbox}/captcha/api.js`,
  __CDN_URL__: `${sandbox}/cdn`,
  __HELP_CENTRE_URL__: `${sandbox}/help`,
  __SURVEY_URL__: `${sandbox}/survey`,
};
const env = {
  ...(sandboxPort === '4600' && appPort === '8081' ? {} : settings),
  ...process.env,
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  BROWSER: 'none',
};

const children = [
  spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'watch', 'sandbox/main.ts'], {
    env: {...env, SANDBOX_PORT: sandboxPort},
    stdio: 'inherit',
  }),
  spawn(process.execPath, ['node_modules/expo/bin/cli', 'start', '--web', '--port', appPort], {
    env,
    stdio: 'inherit',
  }),
];

function stop(code = 0) {
  for (const child of children) child.kill();
  process.exit(code);
}
for (const child of children) child.on('exit', code => stop(code ?? 1));
process.on('SIGINT', () => stop());
process.on('SIGTERM', () => stop());

async function untilAnswers(url) {
  while (true) {
    try {
      if ((await fetch(url)).ok) return;
    } catch {
      // Not up yet.
    }
    await new Promise(resolve => setTimeout(resolve, 300));
  }
}

await Promise.all([untilAnswers(app), untilAnswers(`${sandbox}/login`)]);
console.log(`
  The app:  ${app}   (best at phone size: 390 by 844)
  Sign in:  nickname "demo", password "${process.env.SANDBOX_PASSWORD ?? 'demo'}"
`);
