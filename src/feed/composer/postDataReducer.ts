import {getOwn} from '#/core/records';
import type {PostContent} from '#/feed/data/types';
import {emojiAliasMap} from '#/ui/emoji/emojiLookups';
import {EMBED_URL_REGEX} from './postConstants';

export interface Mention {
  id: string;
  type: string;
  nickname: string;
}

/** What a post or a comment carries beside its text. */
export interface PostData {
  mentions: Mention[];
  /** A link that isn't attached is remembered, so that it stays off while it stands in the text. */
  embed?: {url: string; attach: boolean};
}

export const initialState: PostData = {mentions: []};

export const addMention = (mention: Mention) => ({type: 'ADD_MENTION', mention}) as const;
export const addEmbed = (url: string) => ({type: 'ADD_EMBED', url}) as const;
export const removeEmbed = () => ({type: 'REMOVE_EMBED'}) as const;
export const checkText = (text: string) => ({type: 'CHECK_TEXT', text}) as const;
export const reset = () => ({type: 'RESET'}) as const;

type Action = ReturnType<
  typeof addMention | typeof addEmbed | typeof removeEmbed | typeof checkText | typeof reset
>;

/** Longer than any address that browsers agree on. */
const MAX_LINK_LENGTH = 2048;

/** "all:joy:" would pass for an address. */
const removeEmojiCodes = (text: string) =>
  text.replace(/:[\w+-]+:/g, code => (getOwn(emojiAliasMap.toEmoji, code) ? ' ' : code));

/** The first link of a text. The pattern's time grows with the square of a word's length. */
export function findLink(text: string): string | undefined {
  for (const word of removeEmojiCodes(text).split(/\s+/)) {
    if (word.length > MAX_LINK_LENGTH || !/[:@]|www\./.test(word)) continue;
    const link = EMBED_URL_REGEX.exec(word)?.[1];
    if (link) return link;
  }
}

export default function reducer(state: PostData, action: Action): PostData {
  switch (action.type) {
    case 'ADD_MENTION':
      return state.mentions.some(({id}) => id === action.mention.id)
        ? state
        : {...state, mentions: [...state.mentions, action.mention]};
    case 'ADD_EMBED':
      return {...state, embed: {url: action.url, attach: true}};
    case 'REMOVE_EMBED':
      return state.embed?.attach ? {...state, embed: {...state.embed, attach: false}} : state;
    case 'CHECK_TEXT': {
      if (!action.text) return state.embed ? initialState : state;
      const link = findLink(action.text);
      if (!link) return reducer(state, removeEmbed());
      return link === state.embed?.url ? state : reducer(state, addEmbed(link));
    }
    case 'RESET':
      return initialState;
    default:
      return state;
  }
}

/** What is sent: also a link that was pasted just now, and only the mentions still in the text. */
export function createPostContent(text: string, data: PostData): PostContent {
  const body = text.trim();
  const {mentions, embed} = reducer(data, checkText(body));
  return {
    body,
    mentions: mentions.filter(({nickname}) => body.includes(nickname)),
    references: embed?.attach ? [{type: 'embed', embed: true, url: embed.url}] : [],
  };
}
