import {useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useLayoutEffect} from 'react';
import {Platform} from 'react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {CreatePostScreen} from './CreatePostScreen';

let mockCancel!: () => void;
jest.mock('react-native-image-crop-picker', () => ({
  default: {openPicker: () => new Promise((_, reject) => (mockCancel = reject))},
}));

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
  expect(getPostButton()).toBeEnabled();
  fireEvent.press(screen.getByText('Gallery'));
  expect(getPostButton()).toBeDisabled();
  await act(async () => mockCancel());
  expect(getPostButton()).toBeEnabled();
  jest.useRealTimers();
});
