import {Image} from 'expo-image';
import {Platform} from 'react-native';

const MAX_BYTES = 100 * 1024 * 1024;

/**
 * Limits the memory that cached images use on iOS, where they are cached at full size. Android
 * already has a fixed limit.
 */
export function limitImageMemoryCache(): void {
  if (Platform.OS === 'ios') Image.configureCache({maxMemoryCost: MAX_BYTES});
}
