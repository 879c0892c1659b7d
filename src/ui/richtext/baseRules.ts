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
 * None of these patterns reads far ahead in vain, whatever the text: a mark that finds no partner
 * leaves none behind it either, and brackets stop at the next one that doesn't fit.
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
 * Where a run of text ends, to let the other rules try: at the start of a line, before an address,
 * and before each sign that a rule begins with. Underscores within a word begin nothing, or
 * nicknames would lose theirs.
 */
const END_OF_RUN = /(?<=\n)|https?:\/\/|-{5}|(?<![a-z\d])__|(?<=[\s!-/:-@[-^`{-~])_|[#*:;<>@[]/gi;

/** Seven "#" are no heading, so the last six of them aren't one either. */
const UNMATCHED_MARKS = /^(?:#+|\*+|_+)/;

function matchPlainText(source: string): Capture {
  END_OF_RUN.lastIndex = UNMATCHED_MARKS.exec(source)?.[0].length ?? 1;
  return [source.slice(0, END_OF_RUN.exec(source)?.index)];
}

/** A line to fill in, or a word that somebody has starred out. */
const ONLY_MARKS = /^([*_])\1*$/;

/**
 * The shortest span between two pairs of the sign; of a longer run the last two close it. Phones
 * read a lazy pattern to the end of the text each time, hence no pattern.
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

/** A paragraph takes the blank lines behind it along. */
function matchParagraph(source: string): Capture | null {
  const end = BLANK_LINES.exec(source);
  return end && [source.slice(0, end.index + end[0].length), source.slice(0, end.index)];
}

/** An address goes up to the next blank, less the signs that end a sentence or close a bracket. */
function matchAddress(source: string): Capture | null {
  const address = ADDRESS.exec(source)?.[0];
  if (!address) return null;
  let openBrackets = address.split('(').length - address.split(')').length;
  let end = address.length;
  while (/[.,:;!?"'\])]/.test(address.charAt(end - 1))) {
    if (address.charAt(end - 1) === ')' && openBrackets++ >= 0) break;
    end -= 1;
  }
  return [address.slice(0, end)];
}

const createContentRule = (order: number, match: ParserRule['match']): ParserRule<Content> => ({
  order,
  match,
  parse: ([, text], parseInside) => ({content: parseInside(text)}),
});

/** Emphasis has no look of its own, so its signs stay: they may belong to a name or a password. */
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

/** The rules that every text of players and organisers is read by. */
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

/** Places for rules of one's own just before the text rule, which takes what nobody else takes. */
export const makeRelativeRuleOrder = <K extends string>(offsets: Record<K, number>) =>
  Object.fromEntries(
    Object.entries<number>(offsets).map(([name, offset]) => [name, baseRules.text.order - offset]),
  ) as Record<K, number>;
