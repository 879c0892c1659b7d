/*
 * Tests the full-screen video with real navigation but a mocked player. The mock keeps the event
 * handlers that the component passes to `useVideo`, so a test can play the part of the device by
 * calling them. Calls in the other direction, to pause or seek, are recorded by two mock
 * functions.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {View} from 'react-native';
import type {VideoEvents} from '#/platform/video';
import {render} from '#/ui/testing/render';
import {AndroidVideoModal} from './AndroidVideoModalScreen';

/**
 * Jest moves `jest.mock` above the imports, and its factory may only use outer variables whose
 * names start with "mock".
 */
let mockPlayer: VideoEvents = {};
const mockPause = jest.fn();
const mockSeek = jest.fn();
jest.mock('#/platform/video', () => ({
  useVideo: (_url: string, _from: number, events: VideoEvents) => {
    // Replaced on each render, so that the tests call the latest handlers.
    mockPlayer = events;
    return {pause: mockPause, seek: mockSeek};
  },
  VideoSurface: () => null,
}));

// React Navigation warns about functions in params, because they can't be saved to disk. This app
// never saves its navigation state there.
const {warn} = console;
// Calls the function saved above, because `console.warn` is now this mock and would call itself
// without end.
jest.spyOn(console, 'warn').mockImplementation((text, ...rest) => {
  if (!String(text).startsWith('Non-serializable')) warn(text, ...rest);
});

const Root = createNativeStackNavigator();
const Inner = createNativeStackNavigator();
/**
 * The video is the only screen of the inner navigator, so going back has to remove the whole
 * "Modal" screen from the outer one.
 */
const Modal = () => (
  <Inner.Navigator>
    <Inner.Screen name="AndroidVideoModal" component={AndroidVideoModal as ComponentType} />
  </Inner.Navigator>
);

function openVideo() {
  const container = createNavigationContainerRef();
  const onDismiss = jest.fn();
  render(
    <NavigationContainer ref={container}>
      <Root.Navigator>
        <Root.Screen name="App" component={View} />
        <Root.Screen name="Modal" component={Modal} />
      </Root.Navigator>
    </NavigationContainer>,
  );
  const params = {progress: 4, videoSource: {uri: 'https://cdn.test/1.mp4'}, onDismiss};
  act(() => container.dispatch(StackActions.push('Modal', {screen: 'AndroidVideoModal', params})));
  return {container, onDismiss};
}

test.each(['the system', 'the end of the video'])(
  'returns the position once when the screen is closed by %s',
  closedBy => {
    const {container, onDismiss} = openVideo();
    act(() =>
      mockPlayer.onProgress?.({currentTime: 7.5, seekableDuration: 12, playableDuration: 12}),
    );
    expect(onDismiss).not.toHaveBeenCalled();
    act(() => (closedBy === 'the system' ? container.goBack() : mockPlayer.onEnd?.()));
    // Expects the last reported position, not the start at 4 or the duration of 12. Comparing the
    // whole list of calls also proves that there was only one.
    expect(onDismiss.mock.calls).toEqual([[7.5]]);
    expect(container.getCurrentRoute()?.name).toBe('App');
  },
);

test('pauses when another screen opens above it', () => {
  const {container} = openVideo();
  expect(mockPause).not.toHaveBeenCalled();
  // This puts a second "App" screen on top, so the video loses focus but stays mounted.
  act(() => container.dispatch(StackActions.push('App')));
  expect(mockPause).toHaveBeenCalledTimes(1);
});

test('seeks when TalkBack changes the position, or at the end of a slide', () => {
  openVideo();
  const slider = screen.getByLabelText('Playback position');
  const changeTo = (value: number, event = 'change') =>
    fireEvent(slider, event, {nativeEvent: {value}});
  // No slide has started, so this change counts as one from a screen reader and seeks at once.
  changeTo(5);
  expect(mockSeek.mock.calls).toEqual([[5]]);
  changeTo(5, 'RNCSliderSlidingStart');
  // Ignored, because the slide is still going on. Only its end at 7 seeks, and after that a single
  // change to 8 seeks again.
  changeTo(6);
  changeTo(7, 'RNCSliderSlidingComplete');
  changeTo(8);
  expect(mockSeek.mock.calls).toEqual([[5], [7], [8]]);
});
