// Jest gives a worker half a second to end, and has no setting for it. One that has held the app
// needs longer just to give back its memory. With more time, the warning of a worker that "has
// failed to exit gracefully" means what it says: a test has left something open.
const {Worker} = require('jest-worker');

const EXIT_TIMEOUT_MS = 15_000;
const {end} = Worker.prototype;

Worker.prototype.end = function () {
  const {setTimeout} = globalThis;
  globalThis.setTimeout = forceExit => setTimeout(forceExit, EXIT_TIMEOUT_MS);
  try {
    return end.call(this);
  } finally {
    globalThis.setTimeout = setTimeout;
  }
};
