import {Image} from 'expo-image';
import {Platform} from 'react-native';

const MAX_BYTES = 100 * 1024 * 1024;

/** Only iPhones ask for it: they keep what was drawn in its full size. Android has a limit, and no such call. */
export function limitImageMemoryCache(): void {
  if (Platform.OS === 'ios') Image.configureCache({maxMemoryCost: MAX_BYTES});
}
