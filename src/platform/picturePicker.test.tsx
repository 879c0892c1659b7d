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
jest.mock('react-native-image-crop-picker', () => ({
  default: {
    openPicker: async (options: Options) =>
      options.cropping ? mockCrop(options) : mockScaling(options),
    openCropper: async (options: Options) => mockCrop(options),
  },
}));

test('scales photos to 2048 px, and keeps this size if they are freely cropped', async () => {
  const pick = (crop?: PictureRequest['crop']) =>
    pickPicture({source: 'gallery', crop, labels: {done: 'Done', cancel: 'Cancel'}});
  expect(await pick()).toMatchObject({width: 2048, height: 1536});
  expect(await pick('free')).toMatchObject({width: 2048, height: 1536});
  const avatar = {width: 390, height: 390};
  expect(await pick(avatar)).toMatchObject(avatar);
});
