const {location, history} = globalThis;
const launchParams = new URLSearchParams(location?.search);

// Remove the parameters, so that reloading the page doesn't open the link or notification again.
if (launchParams.size) history.replaceState(null, '', location.pathname);

/**
 * Simulates how a phone starts the app: with an opened link (`/?link=...`) or with a tapped
 * notification (`/?notification=...`).
 */
export const getLaunchParam = (kind: 'link' | 'notification'): string | null =>
  launchParams.get(kind);
