import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';
import {xmlUnescape} from '../xmlTemplate';
import type {Message} from './types';

/** Punctuation after a link belongs to the sentence. */
const LINK_PATTERN = /https?:\/\/[^\s<]*[^\s<.,:;"')\]]/g;

/** The platform's own site, and those that the build names. */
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

/** The links of a text that may get a preview, or with `override` all. Nothing when it has none. */
export function extractUrls({body, override}: {body: string; override?: boolean}) {
  const links: string[] | undefined = body.match(LINK_PATTERN) ?? undefined;
  return override ? links : links?.filter(isPreviewAllowed);
}

/** More than our own composer has room for: thousands would hold up whoever opens the chat. */
const MAX_LINKS = 200;

/** The first link of a message that may get a preview. */
export const getPreviewLink = ({body}: Partial<Pick<Message, 'body'>>): string | undefined =>
  extractUrls({body: xmlUnescape(body ?? ''), override: true})
    ?.slice(0, MAX_LINKS)
    .find(isPreviewAllowed);
