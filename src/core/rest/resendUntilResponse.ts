import {getSessionNumber} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';

const FIRST_RESEND_MS = 5000;

/** Tells when the network comes back, or somebody to the app: what was sent before may have vanished. */
function onResume(listener: () => void): () => void {
  // The first report only says how things are.
  let hasInitialState = false;
  const stopNetwork = connectivity.onChange(isOnline => {
    if (hasInitialState && isOnline) listener();
    hasInitialState = true;
  });
  const stopApp = appState.onChange(state => {
    if (state === 'active') listener();
  });
  return () => {
    stopNetwork();
    stopApp();
  };
}

/**
 * For a call on which a found match waits, and that may be sent twice. One that hangs can't be told
 * from a slow one, so none is given up: others go out beside it, ever less often, and the first
 * answer counts.
 */
export function resendUntilResponse<T>(send: () => Promise<T>): Promise<T> {
  const session = getSessionNumber();
  let timer: ReturnType<typeof setTimeout>;
  let stop = () => {};
  const response = new Promise<T>((resolve, reject) => {
    const sendAndScheduleNext = (delay: number) => {
      if (session !== getSessionNumber()) return;
      clearTimeout(timer);
      timer = setTimeout(() => sendAndScheduleNext(delay * 2), delay);
      send().then(resolve, reject);
    };
    sendAndScheduleNext(FIRST_RESEND_MS);
    stop = onResume(() => sendAndScheduleNext(FIRST_RESEND_MS));
  });
  return response.finally(() => {
    clearTimeout(timer);
    stop();
  });
}
