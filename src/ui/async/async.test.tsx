/*
 * Checks what lists and pages show for the state of a request, and when they send requests
 * themselves. The callbacks are mocks, so outside the test of empty pages a call to `loadMore` or
 * `revalidate` changes nothing: the test plays the server's part by rerendering with a new
 * `LoadingState`. A rerender keeps what `useNextPage` remembers about the end of the list, so the
 * order of the steps matters.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import type {ReactTestInstance} from 'react-test-renderer';
import {realtimeResumed} from '#/core/device/resumeCount';
import {render, store} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {AsyncList} from './AsyncList';
import {AsyncScrollView} from './AsyncScrollView';
import {type LoadingState, treatNotFoundAsGone} from './loadingState';

const createResponseError = (status: number, data?: object) =>
  Object.assign(new Error(), {config: {}, request: {}, response: {status, data}});
const notFound = createResponseError(404);
const [revalidate, loadMore] = [jest.fn(), jest.fn()];
const empty = {title: 'Nobody here'};
const createLoadingState = (changes: Partial<LoadingState>): LoadingState => ({
  isLoading: false,
  hasMoreResults: true,
  revalidate,
  loadMore,
  ...changes,
});
const list = (data: string[] | undefined, changes: Partial<LoadingState> = {}) => (
  <AsyncList
    data={data}
    empty={empty}
    testID="list"
    request={createLoadingState(changes)}
    keyExtractor={name => name}
    renderItem={({item}) => <Text>{item}</Text>}
  />
);
const page = (data: string[] | undefined, changes: Partial<LoadingState>) => (
  <AsyncScrollView data={data} empty={empty} request={createLoadingState(changes)}>
    {names => <Text>{names.join()}</Text>}
  </AsyncScrollView>
);
/**
 * `getFallbackType` recognizes this state by comparing with one `Error` object that its module
 * doesn't export, so the state has to pass through `treatNotFoundAsGone`.
 */
const gone = treatNotFoundAsGone(createLoadingState({error: notFound}));
const scrollToEnd = () => fireEvent(screen.getByTestId('list'), 'endReached');

// `FlashList` uses timers to update its layout after the first render.
jest.useFakeTimers();
beforeEach(() => jest.clearAllMocks());

// Each case holds the data, the changes to the state, and the texts or test IDs shown. A 404 leads
// to "Retry" unless it went through `treatNotFoundAsGone`. The case with `data: undefined` sets
// that key explicitly, because a deleted record is only detected if the key exists.
test.each<[string[] | undefined, Partial<LoadingState>, string[]]>([
  [undefined, {isLoading: true}, ['placeholder']],
  [[], {isRevalidating: () => true}, ['placeholder']],
  [undefined, {error: true}, ['Retry']],
  [[], {error: true}, ['Retry']],
  [undefined, {error: notFound}, ['Retry']],
  [undefined, gone, ['No longer available']],
  [
    undefined,
    treatNotFoundAsGone(createLoadingState({error: createResponseError(403, {errors: [{}]})})),
    ['No longer available'],
  ],
  // This 403 isn't in the service's own error format, so it may come from a proxy.
  [
    undefined,
    treatNotFoundAsGone(createLoadingState({error: createResponseError(403)})),
    ['Retry'],
  ],
  [
    undefined,
    treatNotFoundAsGone({...createLoadingState({status: 'loaded'}), data: undefined}),
    ['No longer available'],
  ],
  [undefined, {status: null}, []],
  [[], {}, ['Nobody here']],
  [['Ann'], {isRevalidating: true}, ['Ann']],
])('lists and pages with the data %j and the state %j show %j', (data, changes, expected) => {
  for (const view of [list, page]) {
    render(view(data, changes));
    // The placeholder is found by its test ID, the others by their text. Collecting every match
    // also catches extra output, such as a placeholder next to "Ann".
    const shown = ['placeholder', 'Retry', 'No longer available', 'Nobody here', 'Ann'].filter(
      name => screen.queryByText(name) ?? screen.queryByTestId(name),
    );
    expect(shown).toEqual(expected);
  }
});

test('retries a failed request after a reconnect, unless the record no longer exists', () => {
  render(
    <>
      {page(undefined, {error: true})}
      {page(undefined, gone)}
      {page(['Ann'], {error: true})}
    </>,
  );
  act(() => void store.dispatch(realtimeResumed()));
  // One call for three pages: neither the page whose record is gone nor the one that still has
  // "Ann" sends anything.
  expect(revalidate.mock.calls).toEqual([[{force: true, isBackground: true}]]);
});

test.each([
  ['fails', {error: true}, 'Retry'],
  ['is empty', {}, 'Show more'],
])('only the player can retry a page that %s', (_, outcome, button) => {
  render(list(['Ann']));
  scrollToEnd();
  screen.rerender(list(['Ann'], {isLoading: true}));
  expect(screen.getByRole('progressbar')).toBeTruthy();
  screen.rerender(list(['Ann'], outcome));
  // The end is already marked as reached and `lastRequest` is still `nextPage`, so reaching it
  // again sends nothing.
  scrollToEnd();
  expect(loadMore).toHaveBeenCalledTimes(1);

  fireEvent.press(screen.getByRole('button', {name: button}));
  fireEvent(screen.getByTestId('list'), 'scrollBeginDrag');
  // The press and the drag each add a call to the first one. The drag still counts as a retry,
  // because the mock never switches the state to loading.
  expect(loadMore).toHaveBeenCalledTimes(3);
  // The second row changes the key of the list's end, which clears `isReached` and `lastRequest`.
  screen.rerender(list(['Ann', 'Bo']));
  scrollToEnd();
  expect(loadMore).toHaveBeenCalledTimes(4);
  expect(loadMore).toHaveBeenLastCalledWith(2);
});

test('skips up to 20 pages without visible rows', () => {
  function ListOfEmptyPages() {
    const [status, setStatus] = useState<'loaded' | 'loading'>('loaded');
    const loadEmptyPage = () => {
      loadMore();
      setStatus('loading');
      setTimeout(() => setStatus('loaded'), 100);
    };
    return list([], {status, isLoading: status === 'loading', loadMore: loadEmptyPage});
  }
  render(<ListOfEmptyPages />);
  const advanceTime = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  for (let page = 1; page <= 20; page++) {
    expect(loadMore).toHaveBeenCalledTimes(page);
    expect(screen.getByTestId('placeholder')).toBeTruthy();
    advanceTime(100);
  }
  // The 20th page used up the limit, so even a minute later there is no further request, and the
  // empty text replaces the placeholder.
  advanceTime(60_000);
  expect(loadMore).toHaveBeenCalledTimes(20);
  expect(screen.getByText('Nobody here')).toBeTruthy();
});

test('shows progress below the rows for the next page, but not for a refetch', () => {
  const refetching = {isLoading: true, isRevalidating: () => true};
  render(list(['Ann'], refetching));
  expect(screen.queryByRole('progressbar')).toBeNull();
  screen.rerender(list(['Ann']));
  scrollToEnd();
  // The request state is the same as in the first render. Only the page requested in between makes
  // the list show progress.
  screen.rerender(list(['Ann'], refetching));
  expect(screen.getByRole('progressbar')).toBeTruthy();
});

test('retries a failed next page after a reconnect', () => {
  const reconnect = () => act(() => void store.dispatch(realtimeResumed()));
  render(list(['Ann']));
  scrollToEnd();
  screen.rerender(list(['Ann'], {error: true}));
  loadMore.mockClear();
  reconnect();
  expect(loadMore).toHaveBeenCalledTimes(1);

  // This request is in flight during the reconnect. If it fails afterwards, it is retried once.
  screen.rerender(list(['Ann'], {isLoading: true}));
  reconnect();
  expect(loadMore).toHaveBeenCalledTimes(1);
  screen.rerender(list(['Ann'], {error: true}));
  screen.rerender(list(['Ann'], {isLoading: true}));
  screen.rerender(list(['Ann'], {error: true}));
  // The first reconnect caused one call and the failure after the second reconnect another. The
  // last failure adds none.
  expect(loadMore).toHaveBeenCalledTimes(2);
});

test('requests the next page after a failed refetch of the existing rows was retried', () => {
  render(list(['Ann'], {error: true}));
  scrollToEnd();
  screen.rerender(list(['Ann'], {isLoading: true}));
  loadMore.mockClear();
  // Scrolling sent a retry of the existing rows, not a next page. Its success means that
  // `lastRequest` no longer blocks loading, and since the end is still marked as reached, the next
  // page follows without another scroll.
  screen.rerender(list(['Ann']));
  expect(loadMore).toHaveBeenCalledTimes(1);
});

test('pull to refresh requests the next page again, and hides the button if there is none', () => {
  render(list(['Ann']));
  scrollToEnd();
  screen.rerender(list(['Ann'], {hasMoreResults: false}));
  fireEvent(screen.UNSAFE_getByProps({refreshing: false}), 'refresh');
  screen.rerender(list(['Ann'], {isRevalidating: true}));
  screen.rerender(list(['Ann']));
  // One call comes from scrolling and one from the refresh. `reset` clears `lastRequest` but not
  // `isReached`, so the player needn't scroll again.
  expect(loadMore).toHaveBeenCalledTimes(2);
  screen.rerender(list(['Ann'], {hasMoreResults: false}));
  expect(screen.queryByText('Show more')).toBeNull();
});

test('requests the next page after a refetch, and again on pull to refresh if it failed', () => {
  render(list(['Ann'], {isRevalidating: true}));
  scrollToEnd();
  expect(loadMore).not.toHaveBeenCalled();
  screen.rerender(list(['Ann']));
  screen.rerender(list(['Ann'], {error: true}));
  // The end reached during the refetch was remembered, which caused this call. The failure
  // afterwards didn't cause a second one.
  expect(loadMore).toHaveBeenCalledTimes(1);

  fireEvent(screen.UNSAFE_getByProps({refreshing: false}), 'refresh');
  expect(revalidate).toHaveBeenCalledWith({force: true});
  expect(loadMore).toHaveBeenCalledTimes(2);
});

test('a row can report its size after it was removed', () => {
  render(list(['Ann', 'Bo']));
  let row: ReactTestInstance | null = screen.getByText('Bo');
  while (!row?.props.onLayout) row = row?.parent ?? null;
  // Take the handler before the rerender, because the row is no longer in the tree afterwards.
  const {onLayout} = row.props;
  screen.rerender(list(['Ann']));
  const layout = {x: 0, y: 0, width: 400, height: 50};
  expect(() => onLayout({nativeEvent: {layout}})).not.toThrow();
});
