import {type PictureRequest, pickPicture} from './picturePicker';

const mockPhoto = {path: '/photos/1.jpg', mime: 'image/jpeg', width: 2048, height: 1536};

// Like on iOS, cropped pictures are scaled to the given size, which defaults to 200 px.
const mockCrop = ({width = 200, height = 200}: {width?: number; height?: number}) => ({
  ...mockPhoto,
  width,
  height,
});
jest.mock('react-native-image-crop-picker', () => ({
  default: {
    openPicker: async (options: {cropping?: boolean; width?: number; height?: number}) =>
      options.cropping ? mockCrop(options) : mockPhoto,
    openCropper: async (options: object) => mockCrop(options),
  },
}));

test('keeps the size of a freely cropped picture', async () => {
  const pick = (crop: PictureRequest['crop']) =>
    pickPicture({source: 'gallery', crop, labels: {done: 'Done', cancel: 'Cancel'}});
  expect(await pick('free')).toMatchObject({width: 2048, height: 1536});
  const avatar = {width: 390, height: 390};
  expect(await pick(avatar)).toMatchObject(avatar);
});
