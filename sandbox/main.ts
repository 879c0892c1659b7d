import {startSandbox} from './sandbox';

const phones = 'zelvan://sandbox-login';
const browser = process.env.__OAUTH_WEB_REDIRECT_URL__ ?? 'http://localhost:8081/login-done.html';

async function main() {
  const sandbox = await startSandbox({
    port: Number(process.env.SANDBOX_PORT ?? 4600),
    host: process.env.SANDBOX_HOST,
    appUrl: new URL(browser).origin,
    clients: {'zelvan-ios': phones, 'zelvan-android': phones, 'zelvan-web': browser},
  });
  console.log(`Sandbox on ${sandbox.url}`);
}

void main();
