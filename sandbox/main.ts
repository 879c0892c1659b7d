/*
 * Starts a sandbox from environment variables, on port 4600 unless one is set. The app's origin is
 * the browser redirect address without its path, here "/login-done.html".
 */
import {startSandbox} from './sandbox';

const PHONE_REDIRECT_URL = 'zelvan://sandbox-login';
const BROWSER_REDIRECT_URL =
  process.env.__OAUTH_WEB_REDIRECT_URL__ ?? 'http://localhost:8081/login-done.html';

async function main() {
  await startSandbox({
    port: Number(process.env.SANDBOX_PORT ?? 4600),
    host: process.env.SANDBOX_HOST,
    appUrl: new URL(BROWSER_REDIRECT_URL).origin,
    clients: {
      'zelvan-ios': PHONE_REDIRECT_URL,
      'zelvan-android': PHONE_REDIRECT_URL,
      'zelvan-web': BROWSER_REDIRECT_URL,
    },
  });
}

void main();
