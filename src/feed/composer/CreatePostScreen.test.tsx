import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {renderInApp} from '../../../tests/renderInApp';
import {CreatePostScreen} from './CreatePostScreen';

let mockCancel!: () => void;
jest.mock('react-native-image-crop-picker', () => ({
  default: {openPicker: () => new Promise((_, reject) => (mockCancel = reject))},
}));
let mockPostButton!: ReactElement<{disabled: boolean}>;
jest.mock('#/navigation/header/useHeaderButtons', () => ({
  useHeaderButtons({right}: {right: typeof mockPostButton}) {
    mockPostButton = right;
  },
}));

test('"Post" is disabled from opening the gallery until the player cancels', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  renderInApp(<CreatePostScreen />);
  fireEvent.changeText(screen.getByPlaceholderText(/Post to/), 'My new setup');
  fireEvent.press(screen.getByText('Image'));
  await act(() => jest.advanceTimersByTimeAsync(500));
  expect(mockPostButton.props.disabled).toBe(false);
  fireEvent.press(screen.getByText('Gallery'));
  expect(mockPostButton.props.disabled).toBe(true);
  await act(async () => mockCancel());
  expect(mockPostButton.props.disabled).toBe(false);
  jest.useRealTimers();
});
