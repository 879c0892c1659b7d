import {getSessionNumber} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';

const FIRST_RESEND_MS = 5000;

/**
 * Calls the listener when the network is back or the app returns to the foreground, because earlier
 * requests might have been lost.
 */
function onResume(listener: () => void): () => void {
  // Ignore the first call of the network listener, because it only reports the initial state.
  let hasInitialState = false;
  const unsubscribeNetwork = connectivity.onChange(isOnline => {
    if (hasInitialState && isOnline) listener();
    hasInitialState = true;
  });
  const unsubscribeAppState = appState.onChange(state => {
    if (state === 'active') listener();
  });
  return () => {
    unsubscribeNetwork();
    unsubscribeAppState();
  };
}

/**
 * For urgent requests that can safely be sent twice, such as accepting a match. Resends the request
 * with growing delays until any attempt gets a response. Earlier attempts aren't canceled, because
 * their response might still arrive.
 */
export function resendUntilResponse<T>(send: () => Promise<T>): Promise<T> {
  const session = getSessionNumber();
  let timer: ReturnType<typeof setTimeout>;
  let unsubscribe = () => {};
  const response = new Promise<T>((resolve, reject) => {
    const sendAndScheduleNext = (delay: number) => {
      // After a sign-out, the request would be sent for the wrong user.
      if (session !== getSessionNumber()) return;
      clearTimeout(timer);
      timer = setTimeout(() => sendAndScheduleNext(delay * 2), delay);
      send().then(resolve, reject);
    };
    sendAndScheduleNext(FIRST_RESEND_MS);
    unsubscribe = onResume(() => sendAndScheduleNext(FIRST_RESEND_MS));
  });
  return response.finally(() => {
    clearTimeout(timer);
    unsubscribe();
  });
}
