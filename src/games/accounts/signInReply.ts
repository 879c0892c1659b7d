export const APP_SCHEME = 'com.zelvan.mobile';

const MARK = 'open-id#';

/** The pairs of the reply with which a platform's page opens the app; nothing for another address. */
export function readSignInReply(address: string): Record<string, string | true> | undefined {
  let url = address;
  try {
    if (url.startsWith(APP_SCHEME)) url = decodeURIComponent(url);
  } catch {
    return undefined;
  }
  if (!url.includes(MARK)) return undefined;
  const pairs = (url.split('#')[1] ?? '').split('&').map((piece): [string, string | true] => {
    // A signature may end in "=".
    const at = piece.indexOf('=');
    return at < 0 ? [piece, true] : [piece.slice(0, at), piece.slice(at + 1)];
  });
  // That key would choose the path of the call.
  return Object.fromEntries(pairs.filter(([key]) => key && key !== 'platform'));
}
