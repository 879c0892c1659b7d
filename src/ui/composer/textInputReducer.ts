export interface TextInputState {
  value: string;
  /** The word that ends at the cursor. */
  currentWord: string;
  /** The position of the cursor as an index into `value`. */
  selectionStart: number;
  focused: boolean;
  /**
   * The maximum length of `value`. The text field limits only typed text, so the reducer checks the
   * length when the app inserts a word, e.g. an emoji.
   */
  maxLength?: number;
}

export const initialState: TextInputState = {
  value: '',
  currentWord: '',
  selectionStart: 0,
  focused: false,
};

export const updateValue = (value: string) => ({type: 'UPDATE_VALUE', value}) as const;
export const updateSelection = (selectionStart: number) =>
  ({type: 'UPDATE_SELECTION', selectionStart}) as const;
export const replaceCurrentWord = (word: string) => ({type: 'REPLACE_CURRENT_WORD', word}) as const;
export const insertValue = (insertion: string) => ({type: 'INSERT_VALUE', insertion}) as const;
export const focus = () => ({type: 'FOCUS'}) as const;
export const blur = () => ({type: 'BLUR'}) as const;
export const reset = () => ({type: 'RESET'}) as const;

export type TextInputAction = ReturnType<
  | typeof updateValue
  | typeof updateSelection
  | typeof replaceCurrentWord
  | typeof insertValue
  | typeof focus
  | typeof blur
  | typeof reset
>;

/** Returns the characters between the previous whitespace and the position. */
export function matchCurrentWord(text: string, position: number): string {
  const end = Math.min(position, text.length);
  let start = end;
  while (start > 0 && !/\s/.test(text.charAt(start - 1))) start--;
  return text.slice(start, end);
}

/**
 * The text field can report a new text before or after the new cursor position. Both orders must
 * result in the same state.
 */
export default function reducer(state: TextInputState, action: TextInputAction): TextInputState {
  switch (action.type) {
    case 'UPDATE_VALUE': {
      const {value} = action;
      return {...state, value, currentWord: matchCurrentWord(value, state.selectionStart)};
    }
    case 'UPDATE_SELECTION': {
      const {selectionStart} = action;
      return selectionStart > state.value.length
        ? {...state, selectionStart}
        : {...state, selectionStart, currentWord: matchCurrentWord(state.value, selectionStart)};
    }
    case 'REPLACE_CURRENT_WORD':
      return replaceBeforeCursor(state, action.word, state.currentWord.length);
    case 'INSERT_VALUE':
      return replaceBeforeCursor(state, action.insertion, 0);
    case 'FOCUS':
      return {...state, focused: true};
    case 'BLUR':
      return {...state, focused: false};
    case 'RESET':
      return {...initialState, maxLength: state.maxLength};
    default:
      return state;
  }
}

/** Replaces the last `replacedLength` characters before the cursor with a word and a space. */
function replaceBeforeCursor(
  state: TextInputState,
  word: string,
  replacedLength: number,
): TextInputState {
  const {value, selectionStart, maxLength = Infinity} = state;
  const textBeforeCursor = `${value.slice(0, Math.max(0, selectionStart - replacedLength))}${word} `;
  const text = textBeforeCursor + value.slice(selectionStart);
  // If the word doesn't fit, return an unchanged copy instead of `state`. Only a new object
  // triggers the effect that resets `shouldMoveCursor` in `useComposerInput`.
  if (text.length > maxLength) return {...state};
  return {
    ...state,
    value: text,
    selectionStart: textBeforeCursor.length,
    // The cursor now follows a space, so there is no current word. Clear the old word here, because
    // a text field without focus doesn't report the new cursor position. Otherwise the next
    // inserted word would replace too many characters.
    currentWord: '',
  };
}
