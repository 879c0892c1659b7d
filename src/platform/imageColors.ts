import type {ImageColorsResult} from 'react-native-image-colors';

/** The library returns this color if it can't determine the picture's color. */
const FALLBACK_COLOR = '#010203';

function getMainColor(colors: ImageColorsResult): string {
  if (colors.platform === 'ios') return colors.background;
  // In browsers, `dominant` is always the last color of the palette. This is a bug in the library.
  return colors.platform === 'web' ? colors.vibrant : colors.dominant;
}

/**
 * Returns a picture's main color. Rejects if the picture has none or the native module is missing.
 */
export async function getColorFromURL(url: string): Promise<string> {
  // Load the library inside this function, so that callers can handle the error if the native
  // module is missing.
  const {
    getColors,
  }: typeof import('react-native-image-colors') = require('react-native-image-colors');
  const color = getMainColor(await getColors(url, {fallback: FALLBACK_COLOR}));
  if (!color || color === FALLBACK_COLOR) throw new Error('The picture has no main color');
  return color;
}
