import {runInThisContext} from 'node:vm';

// The app's polls and clocks run as long as its process. They don't keep that of a test alive.
for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = globalThis[name] as (...args: unknown[]) => NodeJS.Timeout;
  Object.assign(globalThis, {[name]: (...args: unknown[]) => start(...args).unref()});
}

// Jest gives a worker half a second to end, and Node takes longer to tidy up a heap of this size.
// This comes only when nothing is left to do, so a socket that was left open still shows.
runInThisContext(`
  if (process.send && !process.listenerCount('beforeExit')) process.on('beforeExit', process.exit);
`);
