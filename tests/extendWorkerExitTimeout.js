// Jest gives a worker process half a second to exit, and has no setting for this time. A worker
// that has loaded the app needs longer just to free its memory. With more time, Jest's warning that
// a worker "has failed to exit gracefully" appears only if a test really has left something open.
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
