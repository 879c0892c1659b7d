import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';

/** Tells when the network comes back, or somebody to the app: what was sent before may have vanished. */
export function whenBack(listener: () => void): () => void {
  // The first report only says how things are.
  let isReported = false;
  const stopNetwork = connectivity.onReport(isOnline => {
    if (isReported && isOnline) listener();
    isReported = true;
  });
  const stopApp = appState.onChange(state => {
    if (state === 'active') listener();
  });
  return () => {
    stopNetwork();
    stopApp();
  };
}
