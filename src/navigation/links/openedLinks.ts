import logger from '#/core/log/logger';
import {links} from '#/platform/links';
import {isShortLink, resolveShortLink} from './shortLinks';

/** Reports each address with which the system starts or opens the app, short ones at full length. */
export function onOpenedLink(report: (url: string) => void): () => void {
  let isOver = false;
  const take = async (link: string | null) => {
    const url = link && isShortLink(link) ? await resolveShortLink(link) : link;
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
