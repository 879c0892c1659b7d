import {EMOJI_SECTIONS, type EmojiEntry, zelvanEmoji} from './emojiSets';

type EmojiByCode = Readonly<Record<string, EmojiEntry | undefined>>;

const ALL_EMOJI = EMOJI_SECTIONS.flatMap(section => section.emoji);

/**
 * Creates an object without a prototype. Otherwise a text such as "constructor" would count as an
 * emoji.
 */
const createEmojiLookup = (pairs: (readonly [string, EmojiEntry])[]): EmojiByCode =>
  Object.assign(Object.create(null), Object.fromEntries(pairs));

/**
 * `toEmoji` maps each alias to its emoji. `regExpKeys` contains the aliases for a regular
 * expression. Longer aliases come first, because the regular expression uses the first alias that
 * matches.
 */
function makeAliasMap() {
  const toEmoji = createEmojiLookup(
    ALL_EMOJI.flatMap(entry => entry.alias.map(alias => [alias, entry] as const)),
  );
  const regExpKeys = Object.keys(toEmoji)
    .map(alias => alias.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'))
    .sort((a, b) => b.length - a.length);
  return {toEmoji, regExpKeys};
}

export const emojiAliasMap = makeAliasMap();

/**
 * Returns a lookahead that prevents an alias from matching the start of a longer word, e.g. ":D" in
 * "Map:Dust2", ":@" in "by:@_ann_" and "<3" in "<30 ms".
 */
function getAliasBoundary(alias: string): string {
  if (/[a-z@]$/i.test(alias)) return '(?![\\p{L}\\d_-])';
  return /\d$/.test(alias) ? '(?!\\d)' : '';
}

/** Matches the longest emoji alias at the start of a text. */
export const emojiRegExp = new RegExp(
  `^(${emojiAliasMap.regExpKeys.map(alias => alias + getAliasBoundary(alias)).join('|')})`,
  'u',
);

/** All emoji by their `text`, because reactions don't support other aliases such as "<3". */
export const REACTION_EMOJIS = createEmojiLookup(ALL_EMOJI.map(entry => [entry.text, entry]));

export const zelvanEmojiAlias = zelvanEmoji.map(({text}) => text);
export const isZelvanEmoji = (text: string) => zelvanEmojiAlias.includes(text);

/** Distinguishes emoji from players in a list of suggestions. */
export function isEmoji(value: unknown): value is EmojiEntry {
  const {alias, text, src, displayAliasAtIndex} = (value ?? {}) as Partial<EmojiEntry>;
  return Array.isArray(alias) && Boolean(text && src) && typeof displayAliasAtIndex === 'number';
}

/** Whether to suggest emoji for the word being typed. */
export const isEmojiWord = (word: string | null | undefined): boolean =>
  word?.startsWith(':') ?? false;

/**
 * Finds emoji by the typed text, which can be any part of an alias. `query` starts with a colon,
 * e.g. ":jo".
 */
export function searchEmojiByAlias(query: string): EmojiEntry[] {
  const term = query.slice(1).toLowerCase();
  return ALL_EMOJI.filter(entry => entry.alias.some(alias => alias.indexOf(term) > 0));
}
