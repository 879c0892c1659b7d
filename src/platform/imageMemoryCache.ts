import {Image} from 'expo-image';
import {Platform} from 'react-native';

const MAX_BYTES = 100 * 1024 * 1024;

/** On iOS, images stay in memory at full size. Android already has a fixed limit. */
export function limitImageMemoryCache(): void {
  if (Platform.OS === 'ios') Image.configureCache({maxMemoryCost: MAX_BYTES});
}
