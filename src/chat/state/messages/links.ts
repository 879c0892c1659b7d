import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';
import {xmlUnescape} from '../xmlTemplate';
import type {Message} from './types';

/** Excludes punctuation at the end of a link, because it usually belongs to the sentence. */
const LINK_PATTERN = /https?:\/\/[^\s<]*[^\s<.,:;"')\]]/g;

/** Whether a link leads to the platform's own site or one of the `__CHAT_PREVIEW_SITES__`. */
function isPreviewAllowed(link: string): boolean {
  const host = getHostname(link);
  const sites = [
    getHostname(getZelvanDomain()),
    ...getSetting('__CHAT_PREVIEW_SITES__').split(','),
  ];
  return sites
    .map(site => site?.trim().toLowerCase())
    .some(site => site && (host === site || host?.endsWith(`.${site}`)));
}

/** Returns the links that are allowed to have a preview, or all links if `override` is set. */
export function extractUrls({body, override}: {body: string; override?: boolean}) {
  const links: string[] | undefined = body.match(LINK_PATTERN) ?? undefined;
  return override ? links : links?.filter(isPreviewAllowed);
}

/**
 * How many links of a message are checked for a preview. A message from another app can contain
 * thousands, and checking all of them would block the screen.
 */
const MAX_LINKS = 200;

/** Returns the link whose preview is shown, which is the first link that is allowed to have one. */
export const getPreviewLink = ({body}: Partial<Pick<Message, 'body'>>): string | undefined =>
  extractUrls({body: xmlUnescape(body ?? ''), override: true})
    ?.slice(0, MAX_LINKS)
    .find(isPreviewAllowed);
