/*
 * Keeps the text and selection of the chat's input fields in one record, and edits them in
 * response to four actions. Each action names a channel and an input type, which together form the
 * key of the field. The shared reducer wrapper looks up that field, passes it to a small edit
 * function, and stores the result in a new record. The text helpers work on plain strings and
 * indexes, so they don't depend on the store.
 */
import {createAction} from '@reduxjs/toolkit';
import {makeEmptyObject, makeReducer, type Records} from '#/core/store/recordStoreHelpers';
import {makeChannelScopedId, type WithChannelId} from '../ids';
import type {WithPayload} from '../sliceHandlers';

export interface InputState {
  value: string;
  selectionStart: number;
  selectionEnd: number;
}

type ChannelInputArgs = WithChannelId & {inputType: string};
/**
 * Fields that `input` omits keep their current values.
 */
type Update = ChannelInputArgs & {input: Partial<InputState>};
/**
 * The text goes in at the `selectionStart` of the payload. Both ends of the stored selection then
 * move by the length of the text.
 */
type Insertion = ChannelInputArgs & {insert: Pick<InputState, 'value' | 'selectionStart'>};
type Replacement = ChannelInputArgs & {insert: string};

export const initialInputState: InputState = {value: '', selectionStart: 0, selectionEnd: 0};

export const updateInput = createAction<Update>('UPDATE_VALUE');
export const insertWord = createAction<Insertion>('INSERT_WORD');
export const clearInput = createAction<ChannelInputArgs>('CLEAR_INPUT');
export const replaceCurrentWord = createAction<Replacement>('REPLACE_CURRENT_WORD');

interface TextEdit {
  original: string;
  start: number;
  end?: number;
  insert: string;
}

/**
 * Without `end`, nothing is removed: inserting "X" into "ab" at 1 gives "aXb".
 */
export const insertText = ({original, start, end = start, insert}: TextEdit): string =>
  original.slice(0, start) + insert + original.slice(end);

/**
 * Only a space separates words, so a line break belongs to the word. Without a space before the
 * index, -1 + 1 gives 0, the start of the text.
 */
export const getStartIndexOfWordAtIndex = (text: string, index: number): number =>
  text.slice(0, index).lastIndexOf(' ') + 1;

/**
 * If there is a space exactly at the index, the word ends there.
 */
export function getEndIndexOfWordAtIndex(text: string, index: number): number {
  const space = text.indexOf(' ', index);
  return space < 0 ? text.length : space;
}

const createInputReducer =
  <P extends ChannelInputArgs>(editInput: (input: InputState, payload: P) => InputState) =>
  (state: Records<InputState>, {payload}: WithPayload<P>) => {
    const id = makeChannelScopedId(payload.channelId, payload.inputType);
    // A field that hasn't been used yet starts from the empty state.
    return {...state, [id]: editInput(state[id] ?? initialInputState, payload)};
  };

/** The text and the cursor position of every input field, by channel and input type. */
export const channelInputs = makeReducer<Records<InputState>>(makeEmptyObject, {
  [updateInput.type]: createInputReducer<Update>((currentInput, {input}) => ({
    ...currentInput,
    ...input,
  })),
  [clearInput.type]: createInputReducer(() => initialInputState),
  [insertWord.type]: createInputReducer<Insertion>(
    (currentInput, {insert: {value, selectionStart}}) => ({
      value: insertText({original: currentInput.value, start: selectionStart, insert: value}),
      selectionStart: currentInput.selectionStart + value.length,
      selectionEnd: currentInput.selectionEnd + value.length,
    }),
  ),
  [replaceCurrentWord.type]: createInputReducer<Replacement>(
    ({value, selectionStart, selectionEnd}, {insert}) => {
      const start = getStartIndexOfWordAtIndex(value, selectionStart);
      const end = getEndIndexOfWordAtIndex(value, selectionEnd);
      const cursor = start + insert.length;
      return {
        value: insertText({original: value, start, end, insert}),
        selectionStart: cursor,
        selectionEnd: cursor,
      };
    },
  ),
});
