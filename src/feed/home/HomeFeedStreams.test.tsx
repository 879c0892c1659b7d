/*
 * Scrolls the streams in a simulated right-to-left layout and uses the opacity of the slides to
 * tell which one is highlighted.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {ScrollView} from 'react-native';
import type {Stream} from '#/feed/data/streams';
import {renderInApp} from '../../../tests/renderInApp';
import {HomeFeedStreams} from './HomeFeedStreams';

jest.mock('#/platform/video', () => ({}));
// Jest hoists this call above the imports, so the component already sees the right-to-left layout
// when it is loaded.
jest.mock('#/platform/layoutDirection', () => ({
  layoutDirection: {isRightToLeft: true, needsManualMirroring: false},
}));

/** Returns the opacity of the slide that contains the text. */
function getOpacity(text: string): number {
  // The animated style belongs to an ancestor of the text, so this climbs until a view has an
  // opacity. Views without an animated style are skipped.
  for (let view = screen.getByText(text).parent; view; view = view.parent) {
    const {opacity} = view.props.jestAnimatedStyle?.value ?? {};
    if (opacity !== undefined) return opacity;
  }
  throw new Error(`No slide contains "${text}"`);
}

test('highlights the stream in the center in a right-to-left layout', () => {
  jest.useFakeTimers();
  const streams: Stream[] = ['Ada', 'Fox'].map(name => ({
    stream: {stream_id: name, channel_name: name},
    profile: {id: name, name},
  }));
  renderInApp(<HomeFeedStreams streams={streams} isLoading={false} />);
  const scrollTo = (x: number) => {
    // The largest possible scroll offset is 2000 - 1000 = 1000.
    const sizes = {contentSize: {width: 2000}, layoutMeasurement: {width: 1000}};
    const nativeEvent = {contentOffset: {x}, ...sizes};
    fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {nativeEvent});
    // The animated styles are updated on a timer, so the fake clock must advance before the
    // opacity is read.
    act(() => jest.advanceTimersByTime(100));
  };
  // In a right-to-left layout, the first stream is at the right end.
  scrollTo(1000);
  expect([getOpacity('Ada'), getOpacity('Fox')]).toEqual([1, 0.7]);
  scrollTo(0);
  // Ada is now at least one slide away, which gives the minimum opacity. Fox isn't checked,
  // because its value depends on how wide a slide is.
  expect(getOpacity('Ada')).toBe(0.7);
});
