import logger from '#/core/log/logger';
import {getRootState, navigationRef} from '#/navigation/navigationService';
import {links} from '#/platform/links';
import {isShortLink, resolveShortLink} from './shortLinks';

/** The screens that lie above one another, by key. The tabs, or the way in, are one. */
const openScreens = (): string[] =>
  (getRootState()?.routes ?? []).flatMap(({key, state}) =>
    state ? state.routes.map(screen => screen.key ?? '') : key,
  );

/** Settles once one of these screens is in front, or nothing is open. */
const untilBackAt = (screens: readonly string[]) =>
  new Promise<void>(resolve => {
    const look = () => {
      const open = openScreens();
      if (open.length > 1 && !screens.includes(open.at(-1) ?? '')) return;
      stop();
      resolve();
    };
    const stop = navigationRef.addListener('state', look);
    look();
  });

/** Finding out where a short link leads may take long: its page covers nothing that was opened since. */
async function followShortLink(link: string): Promise<string | undefined> {
  const screens = openScreens();
  const url = await resolveShortLink(link);
  await untilBackAt(screens);
  return url;
}

/** Reports each address with which the system starts or opens the app, short ones at full length. */
export function onOpenedLink(report: (url: string) => void): () => void {
  let isOver = false;
  const take = async (link: string | null) => {
    const url = link && isShortLink(link) ? await followShortLink(link) : link;
    if (url && !isOver) report(url);
  };
  const follow = (link: string | null) => {
    take(link).catch(error => logger.warn('A short link leads nowhere', error));
  };
  links.getInitialUrl().then(follow, logger.warn);
  const stop = links.onUrl(follow);
  return () => {
    isOver = true;
    stop();
  };
}
