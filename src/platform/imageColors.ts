import type {ImageColorsResult} from 'react-native-image-colors';

/** What the library is told to answer where it finds no colour. */
const FALLBACK_COLOR = '#010203';

function getMainColor(colors: ImageColorsResult): string {
  if (colors.platform === 'ios') return colors.background;
  // In a browser `dominant` is merely the last colour of the palette.
  return colors.platform === 'web' ? colors.vibrant : colors.dominant;
}

/** The main colour of a picture. Rejects where none is found, or the native part is missing. */
export async function getColorFromURL(url: string): Promise<string> {
  // Loading it throws without the native part.
  const {
    getColors,
  }: typeof import('react-native-image-colors') = require('react-native-image-colors');
  const color = getMainColor(await getColors(url, {fallback: FALLBACK_COLOR}));
  if (!color || color === FALLBACK_COLOR) throw new Error('The picture has no main colour');
  return color;
}
