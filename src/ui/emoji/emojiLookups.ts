import {EMOJI_SECTIONS, type EmojiEntry, zelvanEmoji} from './emojiSets';

type EmojiByCode = Readonly<Record<string, EmojiEntry | undefined>>;

const ALL_EMOJI = EMOJI_SECTIONS.flatMap(section => section.emoji);

/** Without a prototype: the codes that are looked up come from strangers. */
const createEmojiLookup = (pairs: (readonly [string, EmojiEntry])[]): EmojiByCode =>
  Object.assign(Object.create(null), Object.fromEntries(pairs));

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

/** Where an alias may begin another word: "Map:Dust2", "by:@_ann_", "<30 ms". */
function getAliasBoundary(alias: string): string {
  if (/[a-z@]$/i.test(alias)) return '(?![\\p{L}\\d_-])';
  return /\d$/.test(alias) ? '(?!\\d)' : '';
}

/** Matches the longest alias that a text begins with. */
export const emojiRegExp = new RegExp(
  `^(${emojiAliasMap.regExpKeys.map(alias => alias + getAliasBoundary(alias)).join('|')})`,
  'u',
);

/** A reaction is named by an emoji's own text, and by no other alias. */
export const REACTION_EMOJIS = createEmojiLookup(ALL_EMOJI.map(entry => [entry.text, entry]));

export const zelvanEmojiAlias = zelvanEmoji.map(({text}) => text);
export const isZelvanEmoji = (text: string) => zelvanEmojiAlias.includes(text);

/** Tells an emoji from the players that stand beside it among suggestions. */
export function isEmoji(value: unknown): value is EmojiEntry {
  const {alias, text, src, displayAliasAtIndex} = (value ?? {}) as Partial<EmojiEntry>;
  return Array.isArray(alias) && Boolean(text && src) && typeof displayAliasAtIndex === 'number';
}

/** Whether the word being typed asks for emoji. */
export const isEmojiWord = (word: string | null | undefined): boolean =>
  word?.startsWith(':') ?? false;

/** The emoji for a word being typed, which is given with its colon. */
export function searchEmojiByAlias(query: string): EmojiEntry[] {
  const term = query.slice(1).toLowerCase();
  return ALL_EMOJI.filter(entry => entry.alias.some(alias => alias.indexOf(term) > 0));
}
