/*
 * Calls the function under both values of `Platform.OS` and counts the calls of `configureCache`.
 */
import {Image} from 'expo-image';
import {Platform} from 'react-native';
import {limitPictureMemory} from './pictureMemory';

test('iPhones keep pictures up to a limit; Android, which knows no such call, gets none', () => {
  const configure = jest.spyOn(Image, 'configureCache').mockReturnValue();
  limitPictureMemory();
  expect(configure.mock.calls).toEqual([[{maxMemoryCost: expect.any(Number)}]]);
  jest.replaceProperty(Platform, 'OS', 'android');
  limitPictureMemory();
  // The spy still holds the call from iOS, so one means that Android added none.
  expect(configure).toHaveBeenCalledTimes(1);
});
