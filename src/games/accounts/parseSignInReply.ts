export const APP_SCHEME = 'com.zelvan.mobile';

const REPLY_MARKER = 'open-id#';

/**
 * After a sign-in, the platform's page replies by opening a URL of the app. Returns the parameters
 * of that URL, or undefined if the URL isn't such a reply.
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
  // Drop `platform`. The app puts the platform into the path of its next request, and a URL from
  // outside must not change that path.
  return Object.fromEntries(pairs.filter(([key]) => key && key !== 'platform'));
}
