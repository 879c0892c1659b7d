import {links} from '#/platform/links';

/**
 * Only allows web pages, emails and phone calls. With other schemes, a stranger's link could start
 * any app on the phone.
 */
export const isAllowedExternalUrl = (url: string): boolean =>
  /^(https?:\/\/|mailto:|tel:)/i.test(url);

export async function canOpenExternalUrl(url: string): Promise<boolean> {
  return isAllowedExternalUrl(url) && links.canOpen(url);
}

/**
 * Opens a URL from a user or a server, and returns whether that worked. Always use this function
 * for such URLs, because it rejects unsafe schemes.
 */
export async function openExternalUrl(url: string): Promise<boolean> {
  if (!(await canOpenExternalUrl(url))) return false;
  await links.open(url);
  return true;
}

/** Schemes that don't start a game, but could run code, open files or replace the app's page. */
const FORBIDDEN_GAME_SCHEMES = /^(javascript|vbscript|data|blob|file|content|intent|about):/i;

/**
 * Opens a link that starts a game, such as "steam://run/730". Each game can have its own scheme, so
 * all schemes are allowed except the forbidden ones. Returns false if nothing could be opened, for
 * example because the game isn't installed.
 */
export async function openGameUrl(url: string): Promise<boolean> {
  if (!/^[a-z][a-z\d+.-]*:/i.test(url) || FORBIDDEN_GAME_SCHEMES.test(url)) return false;
  return links.open(url).then(
    () => true,
    () => false,
  );
}
