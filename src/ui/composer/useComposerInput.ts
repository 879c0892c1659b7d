import {useEffect, useReducer, useRef} from 'react';
import type {TextInput} from 'react-native';
import {moveCursor} from '#/platform/textCursor';
import type {EmojiEntry} from '#/ui/emoji/emojiSets';
import reducer, {
  blur,
  focus,
  initialState,
  insertValue,
  replaceCurrentWord,
  reset,
  type TextInputAction,
  updateSelection,
  updateValue,
} from './textInputReducer';

type SelectionEvent = {nativeEvent: {selection: {start: number}}};

/** The text and the cursor of a composer's field, in the chat and in the feed. */
export function useComposerInput(focused = false, draft = '', maxLength?: number) {
  const inputRef = useRef<TextInput>(null);
  const [autocompleteState, dispatch] = useReducer(reducer, {
    ...initialState,
    value: draft,
    selectionStart: draft.length,
    focused,
    maxLength,
  });

  // A field that is given a new text puts its cursor where it likes.
  const shouldMoveCursor = useRef(false);
  const dispatchAndMoveCursor = (action: TextInputAction) => {
    shouldMoveCursor.current = true;
    dispatch(action);
  };
  useEffect(() => {
    const field = inputRef.current;
    if (shouldMoveCursor.current && field) moveCursor(field, autocompleteState.selectionStart);
    shouldMoveCursor.current = false;
  }, [autocompleteState]);

  return {
    inputRef,
    autocompleteState,
    onChangeText: (text: string) => dispatch(updateValue(text)),
    onSelectionChange: ({nativeEvent}: SelectionEvent) =>
      dispatch(updateSelection(nativeEvent.selection.start)),
    onFocus: () => dispatch(focus()),
    onBlur: () => dispatch(blur()),
    onEmojiPress: ({text}: Pick<EmojiEntry, 'text'>) =>
      dispatchAndMoveCursor(replaceCurrentWord(text)),
    replaceWord: (word: string) => dispatchAndMoveCursor(replaceCurrentWord(word)),
    insertWord: (word: string) => dispatchAndMoveCursor(insertValue(word)),
    /** A text from before, to be gone on with. */
    resumeText(text: string) {
      dispatchAndMoveCursor(updateValue(text));
      dispatchAndMoveCursor(updateSelection(text.length));
    },
    resetInput: () => dispatch(reset()),
  };
}
