import logger from '#/core/log/logger';
import {getRootState, navigationRef} from '#/navigation/navigationService';
import {links} from '#/platform/links';
import {isShortLink, resolveShortLink} from './shortLinks';

/** Returns the keys of all open screens, from bottom to top. The tabs count as one screen. */
const getOpenScreenKeys = (): string[] =>
  (getRootState()?.routes ?? []).flatMap(({key, state}) =>
    state ? state.routes.map(screen => screen.key ?? '') : key,
  );

/** Resolves when one of these screens is in front, or when only the tabs are left. */
const waitForScreen = (screenKeys: readonly string[]) =>
  new Promise<void>(resolve => {
    const checkScreens = () => {
      const openScreenKeys = getOpenScreenKeys();
      const isCovered = !screenKeys.includes(openScreenKeys.at(-1) ?? '');
      if (openScreenKeys.length > 1 && isCovered) return;
      unsubscribe();
      resolve();
    };
    const unsubscribe = navigationRef.addListener('state', checkScreens);
    checkScreens();
  });

/**
 * Resolves a short link, which can take long. Then waits until all screens that the player has
 * opened in the meantime are closed, so that the link's screen doesn't cover them.
 */
async function followShortLink(link: string): Promise<string | undefined> {
  const screenKeys = getOpenScreenKeys();
  const url = await resolveShortLink(link);
  await waitForScreen(screenKeys);
  return url;
}

/** Calls the listener with each URL that opens the app. Resolves short links first. */
export function subscribeToOpenedLinks(listener: (url: string) => void): () => void {
  let isUnsubscribed = false;
  const reportLink = async (link: string | null) => {
    const url = link && isShortLink(link) ? await followShortLink(link) : link;
    if (url && !isUnsubscribed) listener(url);
  };
  const handleLink = (link: string | null) => {
    reportLink(link).catch(error => logger.warn("Couldn't resolve a short link", error));
  };
  links.getInitialUrl().then(handleLink, logger.warn);
  const unsubscribe = links.onUrl(handleLink);
  return () => {
    isUnsubscribed = true;
    unsubscribe();
  };
}
