// The app's timers never stop. Call `unref` on each timer, so that Node exits when the tests are
// done.
for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = globalThis[name] as (...args: unknown[]) => NodeJS.Timeout;
  Object.assign(globalThis, {[name]: (...args: unknown[]) => start(...args).unref()});
}
