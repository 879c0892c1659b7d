export const APP_SCHEME = 'com.zelvan.mobile';

const REPLY_MARKER = 'open-id#';

/**
 * Returns the parameters of the URL that a platform's sign-in page opens in the app after a
 * sign-in. Returns undefined for other URLs.
 */
export function parseSignInReply(address: string): Record<string, string | true> | undefined {
  let url = address;
  try {
    if (url.startsWith(APP_SCHEME)) url = decodeURIComponent(url);
  } catch {
    return undefined;
  }
  if (!url.includes(REPLY_MARKER)) return undefined;
  const pairs = (url.split('#')[1] ?? '').split('&').map((pair): [string, string | true] => {
    // Split only at the first "=", because a signature can end in "=".
    const separatorIndex = pair.indexOf('=');
    return separatorIndex < 0
      ? [pair, true]
      : [pair.slice(0, separatorIndex), pair.slice(separatorIndex + 1)];
  });
  // Drop `platform`. Otherwise, any website could open a URL that changes the path of the app's
  // next request.
  return Object.fromEntries(pairs.filter(([key]) => key && key !== 'platform'));
}
