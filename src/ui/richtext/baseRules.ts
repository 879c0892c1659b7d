import {
  type Capture,
  createInlineMatcher,
  type ParserRule,
  type RichTextNode,
  type TextNode,
} from './parser';

export type Content = {content: RichTextNode[]};
export type LinkFields = Content & {target: string | undefined};

/**
 * These patterns take linear time for any text, so that no text can freeze the app. For this
 * reason, a repetition such as `[^*]+` never matches the character that ends it.
 */
const EMPHASIS = [
  /^_(?!\s)([^_]+)(?<!\s)_(?=[\s!-/:-@[-`{-~]|$)/,
  /^\*(?!\s)([^*]+)(?<!\s)\*(?!\*)/,
] as const;
const LINK =
  /^\[([^[\]]*(?:\[[^[\]]*\][^[\]]*)*)\]\(\s*(?=\S)([^\s()]*(?:\([^\s()]*\)[^\s()]*)*)(?:\s+(?:"[^"\n]*"|'[^'\n]*'))?\s*\)/;
const URL_PATTERN = /^https?:\/\/[^\s<>]+/i;
const BLANK_LINES = /\n[ \n]*\n/;

/**
 * Plain text ends where another rule might match: at the start of a line, before a URL, and before
 * a character such as "*", ":" or "@". Underscores within a word don't count, because nicknames
 * contain them.
 */
const PLAIN_TEXT_END =
  /(?<=\n)|https?:\/\/|-{5}|(?<![a-z\d])__|(?<=[\s!-/:-@[-^`{-~])_|[#*:;<>@[]/gi;

/**
 * Several "#", "*" or "_" in a row are all plain text if no other rule matches them. If only the
 * first of seven "#" were plain text, the other six would start a heading.
 */
const REPEATED_SYMBOLS = /^(?:#+|\*+|_+)/;

/**
 * Always matches the first character, because all other rules have already failed to match there.
 */
function matchPlainText(source: string): Capture {
  const minLength = REPEATED_SYMBOLS.exec(source)?.[0].length ?? 1;
  PLAIN_TEXT_END.lastIndex = minLength;
  return [source.slice(0, PLAIN_TEXT_END.exec(source)?.index)];
}

/** Text that consists only of "*" or "_" isn't bold, but a blank to fill in or a censored word. */
const ONLY_ASTERISKS_OR_UNDERSCORES = /^([*_])\1*$/;

/**
 * Matches bold text between two delimiters, such as "**text**". If three asterisks follow the text,
 * the last two are the delimiter. Searches with `indexOf`, because a lazy regular expression would
 * always read to the end of the text on phones, which is slow.
 */
function matchDelimitedText(source: string, delimiter: '__' | '**'): Capture | null {
  if (!source.startsWith(delimiter)) return null;
  // There must be at least one character between the delimiters.
  let end = source.indexOf(delimiter, delimiter.length + 1);
  if (end === -1) return null;
  while (source.startsWith(delimiter, end + 1)) end += 1;
  const text = source.slice(delimiter.length, end);
  if (ONLY_ASTERISKS_OR_UNDERSCORES.test(text)) return null;
  return [source.slice(0, end + delimiter.length), text];
}

export const matchStrong = (source: string) =>
  matchDelimitedText(source, '__') ?? matchDelimitedText(source, '**');

/** Matches a paragraph together with the blank lines after it. */
function matchParagraph(source: string): Capture | null {
  const end = BLANK_LINES.exec(source);
  return end && [source.slice(0, end.index + end[0].length), source.slice(0, end.index)];
}

/** Matches a URL up to the next space, without punctuation or unmatched brackets at the end. */
function matchUrl(source: string): Capture | null {
  const url = URL_PATTERN.exec(source)?.[0];
  if (!url) return null;
  let unmatchedBrackets = url.split(')').length - url.split('(').length;
  let end = url.length;
  while (/[.,:;!?"'\])]/.test(url.charAt(end - 1))) {
    if (url.charAt(end - 1) === ')') {
      if (unmatchedBrackets <= 0) break;
      unmatchedBrackets -= 1;
    }
    end -= 1;
  }
  return [url.slice(0, end)];
}

const createContentRule = (order: number, match: ParserRule['match']): ParserRule<Content> => ({
  order,
  match,
  parse: ([, text], parseInside) => ({content: parseInside(text)}),
});

/** Emphasized text isn't styled. The "*" or "_" stays visible, because it can be part of a name. */
const em: ParserRule<Content> = {
  order: 7,
  match: createInlineMatcher(...EMPHASIS),
  parse([emphasis = '', text], parseInside) {
    const delimiter: TextNode = {type: 'text', content: emphasis.charAt(0)};
    return {content: [delimiter, ...parseInside(text), delimiter]};
  },
};

const newline: ParserRule = {
  order: 0,
  match: (source, {inline}) => (inline ? null : /^[ \n]*\n/.exec(source)),
  parse: () => ({}),
};

const url: ParserRule<LinkFields> = {
  order: 2,
  match: (source, {inline}) => (inline ? matchUrl(source) : null),
  parse: ([target = '']) => ({target, content: [{type: 'text', content: target} as TextNode]}),
};

const link: ParserRule<LinkFields> = {
  order: 3,
  match: createInlineMatcher(LINK),
  parse: ([, label, target], parseInside) => ({target, content: parseInside(label)}),
};

const text: ParserRule<{content: string}> = {
  order: 8,
  match: matchPlainText,
  parse: ([content = '']) => ({content}),
};

/** The rules for every text that players and organizers write. */
export const baseRules = {
  em,
  link,
  newline,
  paragraph: createContentRule(1, (source, {inline}) => (inline ? null : matchParagraph(source))),
  strong: createContentRule(6, (source, {inline}) => (inline ? matchStrong(source) : null)),
  text,
  url,
};

export const minimumRequiredRules = [
  'em',
  'link',
  'newline',
  'paragraph',
  'strong',
  'text',
  'url',
] as const satisfies readonly (keyof typeof baseRules)[];

/**
 * Returns the `order` of additional rules. Each rule must be tried before the `text` rule, because
 * the `text` rule matches anything.
 */
export const makeRelativeRuleOrder = <K extends string>(offsets: Record<K, number>) =>
  Object.fromEntries(
    Object.entries<number>(offsets).map(([name, offset]) => [name, baseRules.text.order - offset]),
  ) as Record<K, number>;
