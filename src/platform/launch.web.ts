const {location, history} = globalThis;
const launch = new URLSearchParams(location?.search);

// Remove the parameters, so that reloading the page doesn't open the link or notification again.
if (launch.size) history.replaceState(null, '', location.pathname);

/**
 * Simulates how a phone starts the app: with an opened link (`/?link=...`) or with a tapped
 * notification (`/?notification=...`).
 */
export const getLaunchParam = (kind: 'link' | 'notification'): string | null => launch.get(kind);
