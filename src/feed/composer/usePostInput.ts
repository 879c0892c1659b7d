import {useEffect, useReducer} from 'react';
import type {PostContent} from '#/feed/data/types';
import {useComposerInput} from '#/ui/composer/useComposerInput';
import {EMBED_URL_CHECK_DELAY} from './postConstants';
import reducer, {
  addMention,
  checkText,
  createPostContent,
  initialState,
  type Mention,
  removeEmbed,
  reset,
} from './postDataReducer';

/** Manages the text, mentions and link of a post or comment that is being written. */
export function usePostInput(focused = false) {
  const {replaceWord, resetInput, resumeText, ...input} = useComposerInput(focused);
  const [postData, dispatch] = useReducer(reducer, initialState);
  const {value} = input.autocompleteState;

  useEffect(() => {
    const checkValue = () => dispatch(checkText(value));
    if (!value) return checkValue();
    const timer = setTimeout(checkValue, EMBED_URL_CHECK_DELAY);
    return () => clearTimeout(timer);
  }, [value]);

  return {
    ...input,
    postData,
    onMentionPress: ({id, nickname}: Pick<Mention, 'id' | 'nickname'>) => {
      replaceWord(`@${nickname}`);
      dispatch(addMention({id, type: 'user', nickname}));
    },
    insertMention: (mention: Mention) => {
      // Directly after a word, the mention wouldn't become a link.
      const isAfterWord = /\S$/.test(value.slice(0, input.autocompleteState.selectionStart));
      input.insertWord(`${isAfterWord ? ' ' : ''}@${mention.nickname}`);
      dispatch(addMention(mention));
    },
    deleteEmbed: () => dispatch(removeEmbed()),
    getPostContent: () => createPostContent(value, postData),
    restore({body, mentions, references}: PostContent) {
      resumeText(body);
      for (const mention of mentions) dispatch(addMention(mention));
      dispatch(checkText(body));
      // If the draft contains a link but no `embed` reference, the user removed the link's preview
      // before. Don't show the preview again.
      if (!references.some(({type}) => type === 'embed')) dispatch(removeEmbed());
    },
    postInputReset: () => {
      resetInput();
      dispatch(reset());
    },
  };
}
