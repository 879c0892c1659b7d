import reducer, {
  initialState,
  insertValue,
  replaceCurrentWord,
  updateSelection,
  updateValue,
} from './textInputReducer';

const typed = [updateValue('hi\n@bo'), updateSelection(6)];

test.each([
  ['the text comes first', typed, {currentWord: '@bo'}],
  ['the cursor comes first', [...typed].reverse(), {currentWord: '@bo'}],
  [
    'a word is chosen',
    [...typed, replaceCurrentWord('@bob')],
    {value: 'hi\n@bob ', selectionStart: 8},
  ],
  [
    'an emoji goes in front',
    [updateValue('hi'), insertValue(':gg:')],
    {value: ':gg: hi', selectionStart: 5},
  ],
  [
    'a choice follows an emoji',
    [...typed, insertValue(':gg:'), replaceCurrentWord('@x')],
    {value: 'hi\n@bo:gg: @x '},
  ],
  [
    'an emoji finds no room',
    [updateValue('a'.repeat(18)), insertValue(':gg:')],
    {value: 'a'.repeat(18), selectionStart: 0},
  ],
])('%s', (_, actions, state) => {
  expect([...actions].reduce(reducer, {...initialState, maxLength: 20})).toMatchObject(state);
});
