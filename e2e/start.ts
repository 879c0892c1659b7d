import {type ChildProcess, spawn} from 'node:child_process';
import {freePort} from '../scripts/free-port.mjs';

declare global {
  var startedApp: ChildProcess | undefined;
}

/** Starts the app just as a developer does, on ports of its own. */
export default async function start(): Promise<void> {
  // The tests run in processes of their own, which inherit this environment.
  process.env.APP_PORT = String(await freePort(Number(process.env.APP_PORT ?? 8191)));
  process.env.SANDBOX_PORT = String(await freePort(Number(process.env.SANDBOX_PORT ?? 4691)));
  // What Jest says of itself in the environment would make the bundler think that it is tested.
  const env = {...process.env};
  for (const name of ['NODE_ENV', 'JEST_WORKER_ID']) delete env[name];
  const app = spawn(process.execPath, ['scripts/start.mjs'], {
    env,
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  globalThis.startedApp = app;
  await new Promise<void>((resolve, reject) => {
    let output = '';
    app.stdout?.on('data', data => {
      output += data;
      if (output.includes('Sign in:')) resolve();
    });
    app.on('exit', code => reject(new Error(`npm start ended with ${code}:\n${output}`)));
  });

  // The app's script is built when it is first asked for. No test should wait for that.
  const address = `http://localhost:${process.env.APP_PORT}`;
  const [, script = ''] = /<script src="([^"]+)"/.exec(await (await fetch(address)).text()) ?? [];
  await (await fetch(new URL(script, address))).text();
}
