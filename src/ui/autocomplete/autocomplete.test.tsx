import {act, fireEvent, screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import {Option, OptionText} from './AutoCompleteOptions';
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
  const answers: Record<string, (names: string[]) => void> = {};
  const request = jest.fn(
    (query: string) =>
      new Promise<string[]>((resolve, reject) => {
        if (query === 'bad') reject(new Error());
        answers[query] = resolve;
      }),
  );
  const onOptionPress = jest.fn();
  const draw = (query: string) => (
    <QueryAwareAutocompleteOptions
      query={query}
      request={request}
      keyExtractor={name => name}
      onOptionPress={onOptionPress}
      renderOption={({item}) => (
        <Option>
          <OptionText>{item}</OptionText>
        </Option>
      )}
    />
  );
  const type = (query: string) => screen.rerender(draw(query));
  const wait = (ms = 300) => act(() => jest.advanceTimersByTimeAsync(ms));
  const shown = () =>
    screen.queryAllByRole('button').map(row => row.findByType(OptionText).props.children);

  render(draw('a'));
  await wait(200);
  type('an');
  await wait(200);
  type('ann');
  await wait();
  expect(request.mock.calls).toEqual([['ann']]);

  type('bo');
  await wait();
  await act(async () => answers.bo?.(['Bob']));
  expect(shown()).toEqual(['Bob']);
  await act(async () => answers.ann?.(['Ann']));
  expect(shown()).toEqual(['Bob']);

  type('ann');
  expect(shown()).toEqual(['Ann']);
  type('bad');
  await wait();
  expect(shown()).toEqual(['Ann']);
  fireEvent.press(screen.getByText('Ann'));
  expect(onOptionPress).toHaveBeenCalledWith('Ann');

  type('new');
  type('');
  expect(shown()).toEqual([]);
  await wait();
  expect(request.mock.calls).toEqual([['ann'], ['bo'], ['bad']]);
});
