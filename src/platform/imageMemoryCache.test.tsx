/*
 * Checks that the cache limit is set on iOS and left alone on Android.
 */
import {Image} from 'expo-image';
import {Platform} from 'react-native';
import {limitImageMemoryCache} from './imageMemoryCache';

test('limits the memory cache for images only on iOS', () => {
  const configure = jest.spyOn(Image, 'configureCache').mockReturnValue();
  limitImageMemoryCache();
  expect(configure.mock.calls).toEqual([[{maxMemoryCost: expect.any(Number)}]]);
  jest.replaceProperty(Platform, 'OS', 'android');
  // The spy still holds the call from iOS, so a total of 1 proves that Android added none.
  limitImageMemoryCache();
  expect(configure).toHaveBeenCalledTimes(1);
});
