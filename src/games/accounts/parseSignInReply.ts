export const APP_SCHEME = 'com.zelvan.mobile';

const REPLY_MARKER = 'open-id#';

/**
 * Returns the parameters of the URL with which a platform's sign-in page opens the app. Returns
 * undefined for all other URLs.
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
    // Split only at the first "=", because a signature may end in "=".
    const separatorIndex = pair.indexOf('=');
    return separatorIndex < 0
      ? [pair, true]
      : [pair.slice(0, separatorIndex), pair.slice(separatorIndex + 1)];
  });
  // Ignore `platform`, because that parameter would change the path of the next request.
  return Object.fromEntries(pairs.filter(([key]) => key && key !== 'platform'));
}
