import {isAllowedExternalUrl} from '#/core/externalUrls';
import {getHostname} from '#/core/webSite';
import {sanitizeUrl} from './sanitizeUrl';

/** Cherokee and Lisu, most of whose letters look like Latin capitals. */
const LATIN_LOOKALIKES = /[\u13a0-\u13ff\ua4d0-\ua4ff\uab70-\uabbf]/;
const NON_LATIN_LETTER = /[^a-z\d\u00c0-\u024f\u1ea0-\u1ef9_-]/;
/** Of Cyrillic letters that look Latin, and no others, below a Latin ending. */
const CYRILLIC_LOOKALIKE_HOST =
  /(^|\.)(?![\d-]+\.)[\d\u0430\u0435\u043e\u0440\u0441\u0443\u0445\u0455\u0456\u0458\u04bb\u04cf\u0475\u0501\u051b\u051d-]+\.[a-z\d.-]+$/;
/** A dot below a letter is easily overlooked, but for where Vietnamese is at home. */
const DOTTED_LETTER_HOST = /[ạẹịọụỵ].*(?<!\.vn)$/;

/**
 * Letters, digits, dots, hyphens and underscores: any other sign may look like the end of the host,
 * and a letter of another script beside Latin ones like one of them.
 */
const isPlainHost = (host: string): boolean =>
  /^[\p{L}\p{M}\p{N}_.-]+$/u.test(host) &&
  !LATIN_LOOKALIKES.test(host) &&
  !CYRILLIC_LOOKALIKE_HOST.test(host) &&
  !DOTTED_LETTER_HOST.test(host) &&
  host.split('.').every(part => !/[a-z]/.test(part) || !NON_LATIN_LETTER.test(part));

/** Other than "https://zelvan.com@evil.test", which names one site and leads to another. */
function isSafeUrl(url: string): boolean {
  if (!isAllowedExternalUrl(url) || getHostname(url) === undefined) return false;
  const page = url.toLowerCase().normalize();
  const host = /^https?:\/\/([^/?#]*?)(:\d*)?([/?#]|$)/.exec(page)?.[1];
  return host === undefined || isPlainHost(host);
}

/**
 * Between Latin letters another script's full stop, digit or tone reads as a dot. The commas and
 * brackets of Chinese and Japanese, which stand without blanks, don't.
 */
const FALSE_DOT =
  /(?<=[a-z\d])(?![!-~\u02b0-\u02ff\u2010-\u2026\u3001\u3008-\u301f])[\u2219\u22c5\p{Nd}\p{Lm}\p{P}](?=[a-z])/gu;

/** A label as it is seen: the finest blanks and what has no width are no gaps in a name. */
const normalizeLabel = (label: string): string =>
  label
    .replace(/[\u2000-\u200a\u202f\u205f]/g, '')
    .normalize('NFKC')
    .replace(/[\p{Cf}\p{M}]/gu, '')
    .toLowerCase()
    .replace(FALSE_DOT, '.');

const SITE_NAME = /[^.]\.\p{L}[^.]/u;
const FILE_NAME = /\.(pdf|docx?|xlsx?|pptx?|txt|csv|html?|png|jpe?g|gif|mp4)$/;

/** What names a site, wherever it stands in a text. After "://" anything is taken for one. */
const findSites = (text: string): string[] =>
  text
    .split(/[^\p{L}\p{N}.-]+/u)
    .filter(name => SITE_NAME.test(name) && !FILE_NAME.test(name))
    .concat(text.split('://').slice(1));

/** A label that names another site than the link's own would send its readers astray. */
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
 * What a link is called that somebody from outside has written, wherever it stands: its label, if
 * that is honest, else its address. Nothing for an address that is none to be opened.
 */
export function getSafeLinkLabel(url: string | null | undefined, label?: string | null) {
  const address = sanitizeUrl(url);
  if (!address || !isSafeUrl(address)) return undefined;
  return label && isSafeLabel(label, address) ? label : address;
}
