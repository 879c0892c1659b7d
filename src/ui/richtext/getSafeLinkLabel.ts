import {isAllowedExternalUrl} from '#/core/externalUrls';
import {getHostname} from '#/core/webSite';
import {sanitizeUrl} from './sanitizeUrl';

/** Cherokee and Lisu letters. Most of them look like Latin capitals. */
const LATIN_LOOKALIKES = /[\u13a0-\u13ff\ua4d0-\ua4ff\uab70-\uabbf]/;
const NON_LATIN_LETTER = /[^a-z\d\u00c0-\u024f\u1ea0-\u1ef9_-]/;
/**
 * Matches a host under a Latin domain such as ".com", if another part of the host consists of
 * Cyrillic letters that look like Latin ones.
 */
const CYRILLIC_LOOKALIKE_HOST =
  /(^|\.)(?![\d-]+\.)[\d\u0430\u0435\u043e\u0440\u0441\u0443\u0445\u0455\u0456\u0458\u04bb\u04cf\u0475\u0501\u051b\u051d-]+\.[a-z\d.-]+$/;
/** Dots below letters are easily overlooked, so they are only allowed in Vietnamese domains. */
const DOTTED_LETTER_HOST = /[ạẹịọụỵ].*(?<!\.vn)$/;

/**
 * Returns false if readers could mistake a host for another one. Special characters can look like
 * the end of the host, and letters of other scripts can look like Latin ones.
 */
const isPlainHost = (host: string): boolean =>
  /^[\p{L}\p{M}\p{N}_.-]+$/u.test(host) &&
  !LATIN_LOOKALIKES.test(host) &&
  !CYRILLIC_LOOKALIKE_HOST.test(host) &&
  !DOTTED_LETTER_HOST.test(host) &&
  host.split('.').every(part => !/[a-z]/.test(part) || !NON_LATIN_LETTER.test(part));

/** Rejects URLs such as "https://zelvan.com@evil.test", which names one site but opens another. */
function isSafeUrl(url: string): boolean {
  if (!isAllowedExternalUrl(url) || getHostname(url) === undefined) return false;
  const normalizedUrl = url.toLowerCase().normalize();
  const host = /^https?:\/\/([^/?#]*?)(:\d*)?([/?#]|$)/.exec(normalizedUrl)?.[1];
  // Other allowed URLs, such as "mailto:", have no host.
  return host === undefined || isPlainHost(host);
}

/**
 * Matches characters that readers could mistake for a dot between two Latin letters. Chinese and
 * Japanese commas and brackets are excluded, because they often follow a letter without a space.
 */
const FALSE_DOT =
  /(?<=[a-z\d])(?![!-~\u02b0-\u02ff\u2010-\u2026\u3001\u3008-\u301f])[\u2219\u22c5\p{Nd}\p{Lm}\p{P}](?=[a-z])/gu;

/**
 * Returns a label as readers see it. Invisible characters and very thin spaces are removed, so that
 * they can't hide the name of a site.
 */
const normalizeLabel = (label: string): string =>
  label
    .replace(/[\u2000-\u200a\u202f\u205f]/g, '')
    .normalize('NFKC')
    .replace(/[\p{Cf}\p{M}]/gu, '')
    .toLowerCase()
    .replace(FALSE_DOT, '.');

const SITE_NAME = /[^.]\.\p{L}[^.]/u;
const FILE_NAME = /\.(pdf|docx?|xlsx?|pptx?|txt|csv|html?|png|jpe?g|gif|mp4)$/;

/** Finds the names of web sites in a text. Everything after "://" counts as the name of a site. */
const findSites = (text: string): string[] =>
  text
    .split(/[^\p{L}\p{N}.-]+/u)
    .filter(name => SITE_NAME.test(name) && !FILE_NAME.test(name))
    .concat(text.split('://').slice(1));

/** Returns false if a label names one site but the link opens another. */
function isSafeLabel(label: string, url: string): boolean {
  const text = normalizeLabel(label);
  const host = getHostname(url);
  const mailAddress = /^mailto:([^?@]+@[^?]+)/.exec(url.toLowerCase())?.[1];
  if (mailAddress && text.includes(mailAddress)) return true;
  return findSites(text).every(name => {
    const site = getHostname(`https://${name}`)?.replace(/^www\.|\.+$/g, '');
    return site && host && (host === site || host.endsWith(`.${site}`));
  });
}

/**
 * Returns the text of a link that a user or organizer wrote: the label, or the URL if the label is
 * misleading. Returns undefined if the URL isn't safe to open.
 */
export function getSafeLinkLabel(url: string | null | undefined, label?: string | null) {
  const address = sanitizeUrl(url);
  if (!address || !isSafeUrl(address)) return undefined;
  return label && isSafeLabel(label, address) ? label : address;
}
