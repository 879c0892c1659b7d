import {
  type Capture,
  matchInParagraph,
  type ParserRule,
  type RichTextNode,
  type TextNode,
} from './parser';

export type Content = {content: RichTextNode[]};
export type LinkFields = Content & {target: string | undefined};

/**
 * These patterns take linear time for any text, so that no text can freeze the app. Each search
 * stops at the next mark, or at the first bracket that doesn't fit.
 */
const EMPHASIS = [
  /^_(?!\s)([^_]+)(?<!\s)_(?=[\s!-/:-@[-`{-~]|$)/,
  /^\*(?!\s)([^*]+)(?<!\s)\*(?!\*)/,
] as const;
const LINK =
  /^\[([^[\]]*(?:\[[^[\]]*\][^[\]]*)*)\]\(\s*(?=\S)([^\s()]*(?:\([^\s()]*\)[^\s()]*)*)(?:\s+(?:"[^"\n]*"|'[^'\n]*'))?\s*\)/;
const ADDRESS = /^https?:\/\/[^\s<>]+/i;
const BLANK_LINES = /\n[ \n]*\n/;

/**
 * Plain text ends where another rule may match: at the start of a line, before a URL, and before
 * each character that begins a rule. Underscores within a word don't count, because nicknames
 * contain them.
 */
const END_OF_RUN = /(?<=\n)|https?:\/\/|-{5}|(?<![a-z\d])__|(?<=[\s!-/:-@[-^`{-~])_|[#*:;<>@[]/gi;

/** Matches all marks at once. Otherwise, the last six of seven "#" would start a heading. */
const UNMATCHED_MARKS = /^(?:#+|\*+|_+)/;

function matchPlainText(source: string): Capture {
  END_OF_RUN.lastIndex = UNMATCHED_MARKS.exec(source)?.[0].length ?? 1;
  return [source.slice(0, END_OF_RUN.exec(source)?.index)];
}

/** Text that consists only of marks isn't bold. It may be a blank to fill in or a censored word. */
const ONLY_MARKS = /^([*_])\1*$/;

/**
 * Finds the shortest text between two pairs of marks. If more than two marks follow the text, the
 * last two close it. This isn't a regular expression, because lazy patterns are slow on phones:
 * they read to the end of the text each time.
 */
function matchPair(source: string, pair: string): Capture | null {
  if (!source.startsWith(pair)) return null;
  let end = source.indexOf(pair, 3);
  if (end === -1) return null;
  while (source.startsWith(pair, end + 1)) end += 1;
  const text = source.slice(2, end);
  return ONLY_MARKS.test(text) ? null : [source.slice(0, end + 2), text];
}

export const matchStrong = (source: string) => matchPair(source, '__') ?? matchPair(source, '**');

/** Matches a paragraph together with the blank lines after it. */
function matchParagraph(source: string): Capture | null {
  const end = BLANK_LINES.exec(source);
  return end && [source.slice(0, end.index + end[0].length), source.slice(0, end.index)];
}

/** Matches a URL up to the next space, without punctuation or unmatched brackets at the end. */
function matchAddress(source: string): Capture | null {
  const address = ADDRESS.exec(source)?.[0];
  if (!address) return null;
  let unmatchedBrackets = address.split(')').length - address.split('(').length;
  let end = address.length;
  while (/[.,:;!?"'\])]/.test(address.charAt(end - 1))) {
    if (address.charAt(end - 1) === ')') {
      if (unmatchedBrackets <= 0) break;
      unmatchedBrackets -= 1;
    }
    end -= 1;
  }
  return [address.slice(0, end)];
}

const createContentRule = (order: number, match: ParserRule['match']): ParserRule<Content> => ({
  order,
  match,
  parse: ([, text], parseInside) => ({content: parseInside(text)}),
});

/** Emphasis isn't styled. Its marks stay visible, because they may belong to a name or password. */
const em: ParserRule<Content> = {
  order: 7,
  match: matchInParagraph(...EMPHASIS),
  parse([emphasis = '', text], parseInside) {
    const mark: TextNode = {type: 'text', content: emphasis.charAt(0)};
    return {content: [mark, ...parseInside(text), mark]};
  },
};

const newline: ParserRule = {
  order: 0,
  match: (source, {inline}) => (inline ? null : /^[ \n]*\n/.exec(source)),
  parse: () => ({}),
};

const url: ParserRule<LinkFields> = {
  order: 2,
  match: (source, {inline}) => (inline ? matchAddress(source) : null),
  parse: ([target = '']) => ({target, content: [{type: 'text', content: target} as TextNode]}),
};

const link: ParserRule<LinkFields> = {
  order: 3,
  match: matchInParagraph(LINK),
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

/** Returns orders that place additional rules before the `text` rule, which matches anything. */
export const makeRelativeRuleOrder = <K extends string>(offsets: Record<K, number>) =>
  Object.fromEntries(
    Object.entries<number>(offsets).map(([name, offset]) => [name, baseRules.text.order - offset]),
  ) as Record<K, number>;
