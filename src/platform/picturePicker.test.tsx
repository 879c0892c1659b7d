/*
 * Runs `pickPicture` against a fake crop library whose results echo the requested sizes, so that a
 * wrong or missing option shows up as a wrong size. The fake camera always refuses, after an
 * adjustable delay.
 */
import {Alert, Linking} from 'react-native';
import {type PictureRequest, pickPicture} from './picturePicker';

type Options = {
  cropping?: boolean;
  width?: number;
  height?: number;
  compressImageMaxWidth?: number;
};

const mockPhoto = {path: '/photos/1.jpg', mime: 'image/jpeg', width: 4096, height: 3072};

// Like on iOS, cropped pictures are scaled to the given size, which defaults to 200 px.
const mockCrop = ({width = 200, height = 200}: Options) => ({...mockPhoto, width, height});
const mockScaling = ({compressImageMaxWidth = mockPhoto.width}: Options) => ({
  ...mockPhoto,
  width: compressImageMaxWidth,
  height: (compressImageMaxWidth * 3) / 4,
});
/**
 * Jest moves `jest.mock` above the imports and lets its factory use only outer variables whose
 * names start with "mock".
 */
let mockRefusalMs = 0;
jest.mock('react-native-image-crop-picker', () => ({
  default: {
    async openCamera() {
      // Moves the fake clock forward instead of waiting, so this needs `jest.useFakeTimers()`.
      jest.setSystemTime(Date.now() + mockRefusalMs);
      throw Object.assign(new Error(), {code: 'E_NO_CAMERA_PERMISSION'});
    },
    openPicker: async (options: Options) =>
      options.cropping ? mockCrop(options) : mockScaling(options),
    openCropper: async (options: Options) => mockCrop(options),
  },
}));

const labels = {done: 'Done', cancel: 'Cancel', source: 'Camera', settings: 'Settings'};

test('scales photos to 2048 px, and keeps this size if they are freely cropped', async () => {
  const pick = (crop?: PictureRequest['crop']) => pickPicture({source: 'gallery', crop, labels});
  expect(await pick()).toMatchObject({width: 2048, height: 1536});
  // The picker first returns 2048 × 1536, and this size must be passed on to `openCropper`.
  // Without it, the result would be 200 × 200.
  expect(await pick('free')).toMatchObject({width: 2048, height: 1536});
  const avatar = {width: 390, height: 390};
  expect(await pick(avatar)).toMatchObject(avatar);
});

test('offers the settings only if the player refused the camera earlier, not just now', async () => {
  jest.useFakeTimers();
  const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => {
    // Pressing the button settles the promise of the dialog; otherwise `pickPicture` would never
    // return.
    buttons?.find(({text}) => text === 'Settings')?.onPress?.();
  });
  // Exactly 500 ms already counts as a refusal by the player, while 499 ms means that the system
  // didn't ask.
  mockRefusalMs = 500;
  expect(await pickPicture({source: 'camera', labels})).toBeUndefined();
  expect(alert).not.toHaveBeenCalled();
  mockRefusalMs = 499;
  expect(await pickPicture({source: 'camera', labels})).toBeUndefined();
  expect(alert.mock.calls.map(([title]) => title)).toEqual(['Camera']);
  expect(Linking.openSettings).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
