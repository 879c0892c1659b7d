/*
 * Tests when the "Post" button in the header can be pressed and that a press sends the post once.
 * Fake timers control the delays between a press and its effect.
 */
import {useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useLayoutEffect} from 'react';
import {Platform, View} from 'react-native';
import {createPost} from '#/feed/data/socialActions';
import {renderInApp} from '../../../tests/renderInApp';
import {CreatePostScreen} from './CreatePostScreen';

/**
 * Jest lets a hoisted mock factory use outer variables only if their names start with `mock`.
 */
let mockCancel!: () => void;
// The picker's promise stays pending until the test rejects it, which stands for the player
// cancelling.
jest.mock('react-native-image-crop-picker', () => ({
  default: {openPicker: () => new Promise((_, reject) => (mockCancel = reject))},
}));

/**
 * The button under test is in the header, so the header has to be shown.
 */
function ScreenWithHeader() {
  const navigation = useNavigation();
  useLayoutEffect(() => navigation.setOptions({headerShown: true}), [navigation]);
  return <CreatePostScreen />;
}

test('on Android, "Post" is disabled from opening the gallery until the player cancels', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  renderInApp(<ScreenWithHeader />);
  const getPostButton = () => screen.getByRole('button', {name: 'Post'});
  fireEvent.changeText(screen.getByPlaceholderText(/Post to/), 'My new setup');
  fireEvent.press(screen.getByText('Image'));
  await act(() => jest.advanceTimersByTimeAsync(500));
  // Opening the sheet alone must not disable the button; only choosing the gallery does.
  expect(getPostButton()).toBeEnabled();
  fireEvent.press(screen.getByText('Gallery'));
  expect(getPostButton()).toBeDisabled();
  await act(async () => mockCancel());
  expect(getPostButton()).toBeEnabled();
  jest.useRealTimers();
});

test('on an iPhone, sends a post once and keeps no draft if the screen closes right after the press', () => {
  jest.useFakeTimers();
  const {actions, store, rerender} = renderInApp(<ScreenWithHeader />, {route: 'TabBar'});
  fireEvent.changeText(screen.getByPlaceholderText(/Post to/), 'My new setup');
  fireEvent.press(screen.getByRole('button', {name: 'Post'}));
  // Removes the screen before the timers advance, so any work that the press has delayed must
  // survive the unmounting.
  rerender(<View />);
  act(() => jest.advanceTimersByTime(20));
  const requests = actions.filter(({type}) => type === createPost.REQUEST);
  expect(requests).toHaveLength(1);
  expect(store.getState().drafts.kept).toEqual({});
  jest.useRealTimers();
});
