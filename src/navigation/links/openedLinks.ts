import logger from '#/core/log/logger';
import {getRootState, navigationRef} from '#/navigation/navigationService';
import {links} from '#/platform/links';
import {isShortLink, resolveShortLink} from './shortLinks';

/** How many screens lie above one another. The tabs, or the way in, are one. */
const countOpen = () =>
  (getRootState()?.routes ?? []).reduce((sum, {state}) => sum + (state?.routes.length ?? 1), 0);

/** Settles once what was opened since there were so many screens is closed again. */
const untilBackAt = (count: number) =>
  new Promise<void>(resolve => {
    const look = () => {
      if (countOpen() > Math.max(count, 1)) return;
      stop();
      resolve();
    };
    const stop = navigationRef.addListener('state', look);
    look();
  });

/** Finding out where a short link leads may take long: its page covers nothing that was opened since. */
async function followShortLink(link: string): Promise<string | undefined> {
  const count = countOpen();
  const url = await resolveShortLink(link);
  await untilBackAt(count);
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
  links.initial().then(follow, logger.warn);
  const stop = links.onIncoming(follow);
  return () => {
    isOver = true;
    stop();
  };
}
