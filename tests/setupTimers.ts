// The app's polls and clocks run as long as its process. They don't keep that of a test alive.
for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = globalThis[name] as (...args: unknown[]) => NodeJS.Timeout;
  Object.assign(globalThis, {[name]: (...args: unknown[]) => start(...args).unref()});
}
