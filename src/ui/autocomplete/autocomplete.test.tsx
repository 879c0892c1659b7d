/*
 * Tests the suggestions with fake timers, so that the debounce only ends when a test advances the
 * clock. The request test resolves its promises by hand, in an order of its choice, and simulates
 * typing by rerendering with another `query`, which keeps the component's cache.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {ScrollView} from 'react-native';
import {render} from '#/ui/testing/render';
import AutoCompleteOptions, {Option, OptionText} from './AutoCompleteOptions';
import {isMentionWord} from './isMentionWord';
import QueryAwareAutocompleteOptions from './QueryAwareAutocompleteOptions';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('only treats words that start with @ as mentions', () => {
  expect(['@', '@a', 'a@b', '', undefined].map(isMentionWord)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
});

test('sends one request for fast typing and only shows suggestions for the current word', async () => {
  const resolveRequest: Record<string, (names: string[]) => void> = {};
  const request = jest.fn(
    (query: string) =>
      new Promise<string[]>((resolve, reject) => {
        if (query === 'bad') reject(new Error());
        resolveRequest[query] = resolve;
      }),
  );
  const onOptionPress = jest.fn();
  const createOptions = (query: string) => (
    <QueryAwareAutocompleteOptions
      query={query}
      request={request}
      keyExtractor={name => name}
      onOptionPress={onOptionPress}
      onHide={() => {}}
      renderOption={({item}) => (
        <Option>
          <OptionText>{item}</OptionText>
        </Option>
      )}
    />
  );
  const type = (query: string) => screen.rerender(createOptions(query));
  // The async variant also lets promises settle between timers. The default is as long as the
  // component's default `debounceTimeout`.
  const wait = (ms = 300) => act(() => jest.advanceTimersByTimeAsync(ms));
  const getVisibleOptions = () =>
    screen.queryAllByRole('button').map(row => row.findByType(OptionText).props.children);

  render(createOptions('a'));
  // Both pauses of 200 ms together exceed the 300 ms, but each new word restarts the wait, so only
  // "ann" is sent.
  await wait(200);
  type('an');
  await wait(200);
  type('ann');
  await wait();
  expect(request.mock.calls).toEqual([['ann']]);

  type('bo');
  await wait();
  await act(async () => resolveRequest.bo?.(['Bob']));
  expect(getVisibleOptions()).toEqual(['Bob']);
  // This response arrives when the query is already "bo". It is stored under "ann" without being
  // shown, and appears at once when that word is typed again.
  await act(async () => resolveRequest.ann?.(['Ann']));
  expect(getVisibleOptions()).toEqual(['Bob']);

  type('ann');
  expect(getVisibleOptions()).toEqual(['Ann']);
  type('bad');
  await wait();
  expect(getVisibleOptions()).toEqual(['Ann']);
  fireEvent.press(screen.getByText('Ann'));
  expect(onOptionPress).toHaveBeenCalledWith('Ann');

  type('new');
  // Clearing the word before the 300 ms are over cancels the request for "new", so it is missing
  // from the calls below.
  type('');
  expect(getVisibleOptions()).toEqual([]);
  await wait();
  expect(request.mock.calls).toEqual([['ann'], ['bo'], ['bad']]);
});

test('scrolls to the best option only when other options are shown', () => {
  const scrollToEnd = jest.spyOn(ScrollView.prototype, 'scrollToEnd');
  const createList = (...names: string[]) => (
    <AutoCompleteOptions
      isBestLast
      options={names.map(name => ({name}))}
      keyExtractor={({name}) => name}
      onOptionPress={() => {}}
      onHide={() => {}}
      renderOption={({item}) => <OptionText>{item.name}</OptionText>}
    />
  );
  render(createList('Ann', 'Bob'));
  expect(scrollToEnd).toHaveBeenCalledTimes(1);
  // The array and its objects are new, but the joined keys are still "Ann,Bob", so the list keeps
  // its position.
  screen.rerender(createList('Ann', 'Bob'));
  expect(scrollToEnd).toHaveBeenCalledTimes(1);
  screen.rerender(createList('Ann', 'Cy'));
  expect(scrollToEnd).toHaveBeenCalledTimes(2);
});
