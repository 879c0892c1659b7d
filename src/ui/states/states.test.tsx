/*
 * Covers the accordion, the empty state, the offline page and the hook behind pull-to-refresh. The
 * components are checked through what they render, the hook through the `refreshing` and
 * `onRefresh` props of the element it returns.
 */
import {act, fireEvent, renderHook, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {CoverableScreen, coverScreen} from '../../../tests/CoverableScreen';
import Accordion from './Accordion';
import EmptyState from './EmptyState';
import OfflineScreen from './OfflinePage';
import {useRefreshControl} from './useRefreshControl';

test('only renders the body of an accordion while it is open', () => {
  const onPress = jest.fn();
  render(
    <Accordion title="Rules" onPress={onPress}>
      <Text>Body</Text>
    </Accordion>,
  );
  const header = screen.getByRole('button', {expanded: false});
  expect(screen.queryByText('Body')).toBeNull();
  fireEvent.press(header);
  expect(screen.getByText('Body')).toBeTruthy();
  expect(screen.getByRole('button', {expanded: true})).toBeTruthy();
  fireEvent.press(header);
  expect(screen.queryByText('Body')).toBeNull();
  // The callback receives the new state, so opening reports true and closing reports false.
  expect(onPress.mock.calls).toEqual([[true], [false]]);
});

test('only renders the parts of an empty state that are set', () => {
  // The title's bottom margin shows whether it makes room for a description: 0 when it stands
  // alone, 4 with one below it.
  const spaceBelow = () => StyleSheet.flatten(screen.getByText('None').props.style).marginBottom;
  render(<EmptyState title="None" />);
  expect(spaceBelow()).toBe(0);
  expect(screen.queryAllByRole('button')).toHaveLength(0);
  screen.rerender(
    <EmptyState
      title="None"
      description="Yet"
      primaryButton={{title: 'Join', disabled: true}}
      secondaryButton={{title: 'Later'}}
    />,
  );
  expect(spaceBelow()).toBe(4);
  // The secondary button is rendered first, so it precedes the primary one here.
  const [later, join] = screen.getAllByRole('button');
  expect(later).toHaveTextContent('Later');
  expect(join).toBeDisabled();
});

test('shows a message on the offline page', () => {
  render(<OfflineScreen />);
  expect(screen.getByText("You're currently offline. Check your connection.")).toBeTruthy();
});

test('shows the refresh spinner until the data is reloaded, unless the reload is silenced', () => {
  const onRevalidate = jest.fn();
  const {result, rerender} = renderHook(useRefreshControl, {
    initialProps: {onRevalidate, isRevalidatingData: false},
  });
  // Reads `result.current` on each call, because every render returns a new element.
  const isSpinning = () => result.current.refreshControl.props.refreshing;

  act(() => result.current.revalidate({silenced: true}));
  // The reload must be running before the pull below. Otherwise, the hook's effect would see
  // `isRevalidatingData` as false and hide the spinner at once.
  rerender({onRevalidate, isRevalidatingData: true});
  expect(isSpinning()).toBe(false);
  act(() => result.current.refreshControl.props.onRefresh?.());
  expect(isSpinning()).toBe(true);
  rerender({onRevalidate, isRevalidatingData: false});
  expect(isSpinning()).toBe(false);
  // One call comes from the silenced reload and one from the pull, so silencing only affects the
  // spinner.
  expect(onRevalidate).toHaveBeenCalledTimes(2);
});

// `isRevalidatingData` stays true throughout, so the end of a reload can't be what hides the
// spinner. That leaves the hook's `blur` listener, which it finds through the navigation context
// and only adds on iOS.
test('on an iPhone, hides the refresh spinner when another screen opens', () => {
  const {result} = renderHook(useRefreshControl, {
    initialProps: {onRevalidate() {}, isRevalidatingData: true},
    wrapper: CoverableScreen,
  });
  const isSpinning = () => result.current.refreshControl.props.refreshing;
  act(() => result.current.refreshControl.props.onRefresh?.());
  expect(isSpinning()).toBe(true);
  coverScreen();
  expect(isSpinning()).toBe(false);
});
