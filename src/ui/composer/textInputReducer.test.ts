/*
 * Runs lists of actions through the reducer, starting from an empty field with a limit of 20
 * characters, and compares only the properties listed for the final state.
 */
import reducer, {
  initialState,
  insertValue,
  replaceCurrentWord,
  updateSelection,
  updateValue,
} from './textInputReducer';

const typed = [updateValue('hi\n@bo'), updateSelection(6)];

test.each([
  ['finds the current word if the text update arrives first', typed, {currentWord: '@bo'}],
  [
    'finds the current word if the cursor update arrives first',
    [...typed].reverse(),
    {currentWord: '@bo'},
  ],
  [
    'replaces the current word',
    [...typed, replaceCurrentWord('@bob')],
    {value: 'hi\n@bob ', selectionStart: 8},
  ],
  [
    'inserts an emoji at the cursor',
    [updateValue('hi'), insertValue(':gg:')],
    {value: ':gg: hi', selectionStart: 5},
  ],
  [
    'replaces no word directly after an inserted emoji',
    [...typed, insertValue(':gg:'), replaceCurrentWord('@x')],
    {value: 'hi\n@bo:gg: @x '},
  ],
  [
    'ignores an emoji that would exceed the maximum length',
    [updateValue('a'.repeat(18)), insertValue(':gg:')],
    {value: 'a'.repeat(18), selectionStart: 0},
  ],
])('%s', (_, actions, state) => {
  expect([...actions].reduce(reducer, {...initialState, maxLength: 20})).toMatchObject(state);
});
