import {act} from '@testing-library/react-native';
import {useState} from 'react';
import {renderInApp} from '../../../tests/renderInApp';
import {useViewedPosts} from './useViewedPosts';

test('counts a post as viewed after it has been visible for a full second', () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  let feed: ReturnType<typeof useViewedPosts>;
  let load: (rows: string[]) => void;
  function Feed() {
    const [rows, setRows] = useState(['first', 'second', 'third']);
    load = setRows;
    feed = useViewedPosts('home', rows);
    return null;
  }
  renderInApp(<Feed />);
  const scrollTo = (...indexes: number[]) =>
    act(() =>
      feed.listProps.onViewableItemsChanged({viewableItems: indexes.map(index => ({index}))}),
    );
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  const viewed = () => feed.viewableIds.join(' ');

  scrollTo(0);
  wait(600);
  scrollTo(0, 1);
  wait(400);
  expect(viewed()).toBe('first');

  // A post that leaves the screen and returns must be visible for another full second.
  scrollTo(0);
  scrollTo(0, 1);
  wait(900);
  expect(viewed()).toBe('first');
  wait(100);
  expect(viewed()).toBe('first second');

  // A post that appears at the position of another one must be visible for a full second too.
  act(() => load(['new', 'first', 'second']));
  expect(viewed()).toBe('first');
  wait(1000);
  expect(viewed()).toBe('first new');
  jest.useRealTimers();
});
