import {spawn} from 'node:child_process';
import {once} from 'node:events';
import {openApp, openMenu, seeButton, signIn} from './phone';

test('`npm start` tells where the app is and whom to sign in as, and both are true', async () => {
  // What Jest says of itself would make the bundler think that it is tested.
  const {NODE_ENV: _mode, JEST_WORKER_ID: _worker, ...inherited} = process.env;
  // Not the usual ports, which this browser takes for those of the exported app.
  const env = {APP_PORT: '8191', SANDBOX_PORT: '4691', ...inherited};
  const started = spawn(process.execPath, ['scripts/start.mjs'], {
    env: env as unknown as NodeJS.ProcessEnv,
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const ended = once(started, 'exit');
  try {
    const [, address, nickname] = await new Promise<string[]>((resolve, reject) => {
      let output = '';
      started.stdout.on('data', data => {
        output += data;
        const told = /The app: +(\S+).*nickname "(\w+)"/s.exec(output);
        if (told) resolve(told);
      });
      void ended.then(() => reject(new Error(`It has ended:\n${output}`)));
    });
    const page = await openApp(address);
    await signIn(page, nickname);
    await openMenu(page);
    await seeButton(page, 'Logout');
    await page.close();
  } finally {
    started.kill();
    await ended;
  }
});
