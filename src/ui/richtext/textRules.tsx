import type {ReactNode} from 'react';
import {isAllowedOutside} from '#/core/outsideAddresses';
import {hostOf} from '#/core/webSite';
import Text, {type TextSize} from '#/ui/text/Text';
import {baseRules, type Content, type LinkFields} from './baseRules';
import type {Draw, Place} from './engine';
import Link from './Link';
import {MixedDirectionText, type TextProps} from './mixedDirection';
import {sanitizeUrl} from './sanitizeUrl';

/** Marks where a text was cut: an address that runs into it is no longer one. */
export const ZERO_WIDTH_SPACE = '\u200b';

/** Cuts at the last blank, and never through a character. An address that is cut is no link. */
export function truncateBody(body: string, limit: number): string {
  const start = body.slice(0, limit);
  const blank = start.lastIndexOf(' ');
  const kept = blank < 0 ? start.replace(/[\ud800-\udbff]$/, '') : start.slice(0, blank);
  return `${kept}${ZERO_WIDTH_SPACE.repeat(2)}...`;
}

/** The base rules but for links, drawn as texts with the given props. */
export function makeTextRules(textProps?: TextProps) {
  const {em, newline, paragraph, strong, text} = baseRules;
  const write = (key: number, children: ReactNode, props?: TextProps) => (
    <MixedDirectionText key={key} {...props} {...textProps}>
      {children}
    </MixedDirectionText>
  );
  const writeContent = ({content}: Content, draw: Draw, {key}: Place) => write(key, draw(content));
  return {
    paragraph: {...paragraph, render: writeContent},
    text: {
      ...text,
      render: ({content}: {content: string}, _: Draw, {key}: Place) => write(key, content),
    },
    strong: {
      ...strong,
      render: ({content}: Content, draw: Draw, {key}: Place) =>
        write(key, draw(content), {weight: 'bold'}),
    },
    em: {...em, render: writeContent},
    newline: {...newline, render: (_: object, __: Draw, {key}: Place) => write(key, '\n')},
  };
}

type LinkOptions = {
  onPress?: (url: string) => void;
  /** Previews show no links. */
  type?: 'message' | 'preview';
  size?: TextSize;
};

/** The first run of text in a label, however deep it stands; of emphasis, all with its signs. */
function findLabel(content: unknown): string | undefined {
  if (!Array.isArray(content)) return typeof content === 'string' ? content : undefined;
  const [first] = content;
  return first?.type === 'em'
    ? first.content.map((node: Content) => findLabel(node.content)).join('')
    : findLabel(first?.content);
}

/**
 * Other than "https://zelvan.com@evil.test", which names one site and leads to another, or a host
 * that mixes Latin letters with their Greek or Cyrillic doubles.
 */
const isAddress = (url: string): boolean =>
  isAllowedOutside(url) &&
  hostOf(url) !== undefined &&
  !/^https?:\/+[^/?#]*(@|[a-z][\u0370-\u052f]|[\u0370-\u052f][a-z])/i.test(url);

/** A label as it is seen: the finest blanks and what has no width are no gaps in a name. */
const asSeen = (label: string): string =>
  label
    .replace(/[\u2000-\u200a\u202f\u205f]/g, '')
    .normalize('NFKC')
    .replace(/[\p{Cf}\p{M}]/gu, '')
    .toLowerCase();

const SITE = /[^.]\.\p{L}[^.]/u;
const FILE = /\.(pdf|docx?|xlsx?|pptx?|txt|csv|html?|png|jpe?g|gif|mp4)$/;

/** What names a site, wherever it stands in a text. After "://" anything is taken for one. */
const findSites = (text: string): string[] =>
  text
    .split(/[^\p{L}\p{N}.-]+/u)
    .filter(name => SITE.test(name) && !FILE.test(name))
    .concat(text.split('://').slice(1));

/** A label that names another site than the link's own would send its readers astray. */
function isHonest(label: string, url: string): boolean {
  const text = asSeen(label);
  const host = hostOf(url);
  const mailAddress = /^mailto:([^?@]+@[^?]+)/.exec(url.toLowerCase())?.[1];
  if (mailAddress && text.includes(mailAddress)) return true;
  return findSites(text).every(name => {
    const site = hostOf(`https://${name}`)?.replace(/^www\.|\.+$/g, '');
    return site && host && (host === site || host.endsWith(`.${site}`));
  });
}

/** Links and bare addresses. What can't be opened safely is text. */
export function makeLinkAndUrlRule({onPress, type, size}: LinkOptions) {
  const render = ({target, content}: LinkFields, _: Draw, {key}: Place) => {
    if (!target) return null;
    const url = sanitizeUrl(target);
    const label = findLabel(content);
    const isLink =
      url && type !== 'preview' && !target.endsWith(ZERO_WIDTH_SPACE) && isAddress(url);
    return (
      <Text key={key} size={size}>
        {isLink ? (
          <Link
            url={url}
            variant={type === 'message' ? 'chat' : 'paragraph'}
            size={size}
            onPress={onPress}
          >
            {label && isHonest(label, url) ? label : url}
          </Link>
        ) : (
          target
        )}
      </Text>
    );
  };
  return {link: {...baseRules.link, render}, url: {...baseRules.url, render}};
}
