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

/** Manages the text and the cursor of a composer for chat messages, posts or comments. */
export function useComposerInput(focused = false, draft = '', maxLength?: number) {
  const inputRef = useRef<TextInput>(null);
  const [autocompleteState, dispatch] = useReducer(reducer, {
    ...initialState,
    value: draft,
    selectionStart: draft.length,
    focused,
    maxLength,
  });

  // When the app changes the text, the text field can move its cursor. Therefore, set the cursor
  // after each of these changes.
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
    /** Restores an earlier text and moves the cursor to the end. */
    resumeText(text: string) {
      dispatchAndMoveCursor(updateValue(text));
      dispatchAndMoveCursor(updateSelection(text.length));
    },
    resetInput: () => dispatch(reset()),
  };
}
