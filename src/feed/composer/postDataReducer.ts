import {getOwn} from '#/core/records';
import type {PostContent} from '#/feed/data/types';
import {emojiAliasMap} from '#/ui/emoji/emojiLookups';
import {EMBED_URL_REGEX} from './postConstants';

export interface Mention {
  id: string;
  type: string;
  nickname: string;
}

/** The mentions and the link of a post or comment that is being written. */
export interface PostData {
  mentions: Mention[];
  /**
   * `attach` is false if the user has removed the link's preview. The URL is still stored, so that
   * the preview doesn't return while the text contains the link.
   */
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

/**
 * Longer words aren't searched for links, because `EMBED_URL_REGEX` is slow and few URLs are that
 * long.
 */
const MAX_LINK_LENGTH = 2048;

/** Removes emoji codes, because `EMBED_URL_REGEX` would find a link in "all:joy:". */
const removeEmojiCodes = (text: string) =>
  text.replace(/:[\w+-]+:/g, code => (getOwn(emojiAliasMap.toEmoji, code) ? ' ' : code));

/**
 * Returns the first link of a text. Searches each word separately, because the regex needs
 * quadratic time for long strings.
 */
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
      // When the user deletes the whole text, forget that they removed a link's preview. The
      // preview then appears again if they enter the same link again.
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

/**
 * Returns the content to send. The text is checked again, because a link might have been pasted and
 * mentions might have been deleted just before sending.
 */
export function createPostContent(text: string, data: PostData): PostContent {
  const body = text.trim();
  const {mentions, embed} = reducer(data, checkText(body));
  return {
    body,
    mentions: mentions.filter(({nickname}) => body.includes(nickname)),
    references: embed?.attach ? [{type: 'embed', embed: true, url: embed.url}] : [],
  };
}
