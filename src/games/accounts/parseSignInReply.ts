export const APP_SCHEME = 'com.zelvan.mobile';

const REPLY_MARKER = 'open-id#';

/** The pairs of the reply with which a platform's page opens the app; nothing for another address. */
export function parseSignInReply(address: string): Record<string, string | true> | undefined {
  let url = address;
  try {
    if (url.startsWith(APP_SCHEME)) url = decodeURIComponent(url);
  } catch {
    return undefined;
  }
  if (!url.includes(REPLY_MARKER)) return undefined;
  const pairs = (url.split('#')[1] ?? '').split('&').map((pair): [string, string | true] => {
    // A signature may end in "=".
    const separatorIndex = pair.indexOf('=');
    return separatorIndex < 0
      ? [pair, true]
      : [pair.slice(0, separatorIndex), pair.slice(separatorIndex + 1)];
  });
  // That key would choose the path of the call.
  return Object.fromEntries(pairs.filter(([key]) => key && key !== 'platform'));
}
