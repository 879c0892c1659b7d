import {useEffect, useReducer, useRef, useState} from 'react';
import {Platform, type TextInput} from 'react-native';
import {isDesktop} from '#/platform/desktop';
import {focusOnTyping} from '#/platform/focusOnTyping';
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
import {useAfterAutocorrection} from './useAfterAutocorrection';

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
  // after each of these changes. On a desktop, also set the cursor when the composer opens, because
  // browsers put the cursor before the draft.
  const shouldMoveCursor = useRef(isDesktop && draft !== '');
  const dispatchAndMoveCursor = (action: TextInputAction) => {
    shouldMoveCursor.current = true;
    dispatch(action);
  };
  useEffect(() => {
    const field = inputRef.current;
    if (shouldMoveCursor.current && field) moveCursor(field, autocompleteState.selectionStart);
    shouldMoveCursor.current = false;
  }, [autocompleteState]);

  const replaceWord = useAfterAutocorrection((word: string) => {
    const action = replaceCurrentWord(word);
    // Some Android keyboards don't notice that the app replaces a word, and would insert the old
    // letters again. React Native only resets a keyboard when the field becomes empty. If the word
    // doesn't fit, don't clear the field, because React Native wouldn't restore the unchanged text.
    const canReplace = reducer(autocompleteState, action).value !== autocompleteState.value;
    if (Platform.OS === 'android' && canReplace) inputRef.current?.clear();
    dispatchAndMoveCursor(action);
  });

  useEffect(() => focusOnTyping(() => inputRef.current), []);

  // Once the user has hidden the suggestions, they return only for another word.
  const {currentWord} = autocompleteState;
  const [hasHiddenSuggestions, setHasHiddenSuggestions] = useState(false);
  if (hasHiddenSuggestions && !currentWord) setHasHiddenSuggestions(false);

  return {
    inputRef,
    autocompleteState,
    /** The word at the cursor, or an empty string if the user has hidden its suggestions. */
    wordToComplete: hasHiddenSuggestions ? '' : currentWord,
    hideSuggestions: () => setHasHiddenSuggestions(true),
    onChangeText: (text: string) => dispatch(updateValue(text)),
    onSelectionChange: ({nativeEvent}: SelectionEvent) =>
      dispatch(updateSelection(nativeEvent.selection.start)),
    onFocus: () => dispatch(focus()),
    onBlur: () => dispatch(blur()),
    onEmojiPress: ({text}: Pick<EmojiEntry, 'text'>) => replaceWord(text),
    replaceWord,
    insertWord: (word: string) => dispatchAndMoveCursor(insertValue(word)),
    /** Restores an earlier text and moves the cursor to the end. */
    resumeText(text: string) {
      dispatchAndMoveCursor(updateValue(text));
      dispatchAndMoveCursor(updateSelection(text.length));
    },
    resetInput: () => dispatch(reset()),
  };
}
