import {links} from '#/platform/links';

/** Pages, mails and calls. Any other scheme would let a stranger start any app on the phone. */
export const isAllowedExternalUrl = (url: string): boolean =>
  /^(https?:\/\/|mailto:|tel:)/i.test(url);

export async function canOpenExternalUrl(url: string): Promise<boolean> {
  return isAllowedExternalUrl(url) && links.canOpen(url);
}

/**
 * The one door for an address that a player or a server has written. Resolves with whether it was
 * opened.
 */
export async function openExternalUrl(url: string): Promise<boolean> {
  if (!(await canOpenExternalUrl(url))) return false;
  await links.open(url);
  return true;
}

/** These would run code or show a file, where a game's link starts an app. */
const FORBIDDEN_GAME_SCHEMES = /^(javascript|vbscript|data|blob|file|content|intent):/i;

/** For a link into a game, whose scheme the platform has configured. Without the game, nothing opens. */
export async function openGameUrl(url: string): Promise<boolean> {
  if (!/^[a-z][a-z\d+.-]*:/i.test(url) || FORBIDDEN_GAME_SCHEMES.test(url)) return false;
  return links.open(url).then(
    () => true,
    () => false,
  );
}
