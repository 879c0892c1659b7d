import {Image} from 'expo-image';
import {Platform} from 'react-native';
import {limitImageMemoryCache} from './imageMemoryCache';

test('iPhones keep pictures up to a limit; Android, which knows no such call, gets none', () => {
  const configure = jest.spyOn(Image, 'configureCache').mockReturnValue();
  limitImageMemoryCache();
  expect(configure.mock.calls).toEqual([[{maxMemoryCost: expect.any(Number)}]]);
  jest.replaceProperty(Platform, 'OS', 'android');
  limitImageMemoryCache();
  expect(configure).toHaveBeenCalledTimes(1);
});
