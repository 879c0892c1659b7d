const {location, history} = globalThis;
const launch = new URLSearchParams(location?.search);

// A reload is a start of its own.
if (launch.size) history.replaceState(null, '', location.pathname);

/**
 * What a phone's system starts an app with stands in the address of the page: `/?link=...` is an
 * opened link, `/?notification=...` a tapped notification.
 */
export const getLaunchParam = (kind: 'link' | 'notification'): string | null => launch.get(kind);
