/*
 * Sends simulated gestures to a `Zoom` view and compares the resulting position and scale with
 * exact numbers. Each gesture test first calls `setUp`, which renders the view and reports its
 * size, then fires gestures and lets the animations finish before it reads the transform. Gestures
 * within a test build on each other, because the view keeps its zoom between them. The last test
 * covers `fitImageToWindow` without rendering anything.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {State} from 'react-native-gesture-handler';
import {fireGestureHandler, getByGestureTestId} from 'react-native-gesture-handler/jest-utils';
import {getAnimatedStyle} from 'react-native-reanimated';
import {render} from '#/ui/testing/render';
import {Zoom} from './Zoom';
import {fitImageToWindow} from './zoomGeometry';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Fake timers stand still until they are advanced, so without this step the transform would be
 * read in the middle of an animation.
 */
const finishAnimations = () => act(() => jest.advanceTimersByTime(1000));

/** Returns the position and scale of the content: [translateX, translateY, scale]. */
const getTransform = () => {
  const {transform} = getAnimatedStyle(screen.getByTestId('zoom') as never) as {
    transform: object[];
  };
  // Each entry has a single key, such as `{scale: 2}`, so its first value is the number.
  return transform.map(entry => Object.values(entry)[0] as number);
};

/** Renders a view of 300 by 600 pixels. */
function setUp() {
  const onZoomBegin = jest.fn();
  const onZoomEnd = jest.fn();
  render(
    <Zoom
      testID="zoom"
      minimumZoomScale={0.6}
      maximumZoomScale={5}
      onZoomBegin={onZoomBegin}
      onZoomEnd={onZoomEnd}
    />,
  );
  // The test renderer computes no layout, so the size is reported by hand. The center of the view
  // is then at (150, 300).
  fireEvent(screen.getByTestId('zoom'), 'layout', {
    nativeEvent: {layout: {width: 300, height: 600}},
  });
  return {onZoomBegin, onZoomEnd};
}

/**
 * The first event is sent for both BEGAN and ACTIVE, and the last one is repeated for END. Three
 * events therefore become five.
 */
function fireGesture(gesture: 'zoomPan' | 'zoomPinch' | 'zoomDoubleTap', ...events: object[]) {
  act(() =>
    fireGestureHandler(getByGestureTestId(gesture), [
      {state: State.BEGAN, ...events[0]},
      {state: State.ACTIVE, ...events[0]},
      ...events.slice(1).map(event => ({state: State.ACTIVE, ...event})),
      {state: State.END, ...events.at(-1)},
    ]),
  );
  finishAnimations();
}
const twoFingers = (scale: number) => ({scale, focalX: 200, focalY: 300, numberOfPointers: 2});

test('zooms around the point between the fingers, within the scale limits', () => {
  const {onZoomBegin, onZoomEnd} = setUp();
  fireGesture('zoomPinch', twoFingers(1), twoFingers(1), twoFingers(2));
  // The fingers are 50 to the right of the center. At scale 2 that point would move to 100, so the
  // content shifts by -50 to keep it in place.
  expect(getTransform()).toEqual([-50, 0, 2]);
  expect(onZoomBegin).toHaveBeenCalledTimes(1);
  fireGesture('zoomPinch', twoFingers(1), twoFingers(2.4), twoFingers(3));
  // The scale continues from 2: 2 × 2.4 = 4.8 is allowed, but 2 × 3 = 6 exceeds 5. That update is
  // ignored and not cut to 5.
  expect(getTransform()[2]).toBe(4.8);
  fireGesture('zoomPinch', twoFingers(1), twoFingers(0.2));
  // 4.8 × 0.2 = 0.96 is above the minimum of 0.6, but content that ends below 1 returns to its
  // original size and position.
  expect(getTransform()).toEqual([0, 0, 1]);
  expect(onZoomEnd).toHaveBeenCalledTimes(1);
});

test('zooms to a double-tapped point, and zooms out on the next double tap', () => {
  setUp();
  fireGesture('zoomDoubleTap', {x: 100, y: 300});
  // The tapped point is 50 left of the center. At scale 5 that becomes 250, and shifting by 250
  // brings the point to the center.
  expect(getTransform()).toEqual([250, 0, 5]);
  fireGesture('zoomDoubleTap', {x: 10, y: 10});
  expect(getTransform()).toEqual([0, 0, 1]);
});

test('moves only zoomed content, and not past its edges', () => {
  setUp();
  fireGesture('zoomPan', {translationX: 0, translationY: 0}, {translationX: 80, translationY: 0});
  expect(getTransform()).toEqual([0, 0, 1]);
  fireGesture('zoomPinch', twoFingers(1), {...twoFingers(2), focalX: 150});
  fireGesture('zoomPan', {translationX: 0, translationY: 0}, {translationX: 40, translationY: -10});
  expect(getTransform()).toEqual([40, -10, 2]);
  fireGesture('zoomPan', {translationX: 0, translationY: 0}, {translationX: 900, translationY: 0});
  // 40 + 900 is limited to 150: at scale 2, the content is 600 wide and extends 150 past each side
  // of the view.
  expect(getTransform()).toEqual([150, -10, 2]);
});

test('keeps moving the content with the finger that remains after a pinch', () => {
  setUp();
  type Handlers = Record<string, (event: object) => void>;
  const handlersOf = (id: string) => getByGestureTestId(id).handlers as unknown as Handlers;
  const pinch = handlersOf('zoomPinch');
  const pan = handlersOf('zoomPan');
  // Calls the handlers directly, because `fireGesture` ends one gesture before the next can begin,
  // and here the two must overlap.
  pinch.onStart?.(twoFingers(1));
  pan.onStart?.({});
  for (const scale of [1, 2]) pinch.onUpdate?.(twoFingers(scale));
  finishAnimations();
  pan.onUpdate?.({translationX: 30, translationY: 0});
  pinch.onUpdate?.({...twoFingers(2), numberOfPointers: 1});
  pan.onUpdate?.({translationX: 45, translationY: 0});
  finishAnimations();
  // The pinch leaves the content at -50. The pan's first 30 happen while two fingers are down and
  // don't count, so only 45 - 30 = 15 is added.
  expect(getTransform()).toEqual([-35, 0, 2]);
});

// In the first row, the width limits the scale: 390 / 1600 × 900 = 219.375. An unknown size gives
// a square as wide as the window.
test.each([
  ['a wide image in portrait', [1600, 900], [390, 844], [390, 219.375]],
  ['a tall image in portrait', [500, 2000], [390, 844], [211, 844]],
  ['a wide image in landscape', [1600, 900], [844, 390], [693.3, 390]],
  ['an image of unknown size', [0, 0], [390, 844], [390, 390]],
])('fits %s into the window', (_, [w, h], [windowWidth, windowHeight], expected) => {
  const {width, height} = fitImageToWindow(
    {width: w ?? 0, height: h ?? 0},
    {width: windowWidth ?? 0, height: windowHeight ?? 0},
  );
  // A precision of 0 accepts differences below 0.5, so 693.3 is exact enough for 693.33.
  expect(width).toBeCloseTo(expected[0] ?? 0, 0);
  expect(height).toBeCloseTo(expected[1] ?? 0, 0);
});
