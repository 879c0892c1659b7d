import logger from '#/core/log/logger';
import {getRootState, navigationRef} from '#/navigation/navigationService';
import {links} from '#/platform/links';
import {isShortLink, resolveShortLink} from './shortLinks';

/** The screens that lie above one another, by key. The tabs, or the way in, are one. */
const getOpenScreenKeys = (): string[] =>
  (getRootState()?.routes ?? []).flatMap(({key, state}) =>
    state ? state.routes.map(screen => screen.key ?? '') : key,
  );

/** Settles once one of these screens is in front, or nothing is open. */
const waitForScreen = (screens: readonly string[]) =>
  new Promise<void>(resolve => {
    const checkScreens = () => {
      const openScreenKeys = getOpenScreenKeys();
      if (openScreenKeys.length > 1 && !screens.includes(openScreenKeys.at(-1) ?? '')) return;
      unsubscribe();
      resolve();
    };
    const unsubscribe = navigationRef.addListener('state', checkScreens);
    checkScreens();
  });

/** Finding out where a short link leads may take long: its page covers nothing that was opened since. */
async function followShortLink(link: string): Promise<string | undefined> {
  const screens = getOpenScreenKeys();
  const url = await resolveShortLink(link);
  await waitForScreen(screens);
  return url;
}

/** Reports each address with which the system starts or opens the app, short ones at full length. */
export function subscribeToOpenedLinks(listener: (url: string) => void): () => void {
  let isUnsubscribed = false;
  const reportLink = async (link: string | null) => {
    const url = link && isShortLink(link) ? await followShortLink(link) : link;
    if (url && !isUnsubscribed) listener(url);
  };
  const handleLink = (link: string | null) => {
    reportLink(link).catch(error => logger.warn('A short link leads nowhere', error));
  };
  links.getInitialUrl().then(handleLink, logger.warn);
  const unsubscribe = links.onUrl(handleLink);
  return () => {
    isUnsubscribed = true;
    unsubscribe();
  };
}
