import {Dimensions, type ScaledSize} from 'react-native';

type Screen = Pick<ScaledSize, 'width' | 'height' | 'scale'>;

const getScreen = (): Screen => Dimensions.get('screen');
/** Whether the longer side of the screen has at least this many physical pixels. */
const hasPixels = ({width, height, scale}: Screen, pixels: number) =>
  Math.max(width, height) * scale >= pixels;

/** A square screen counts as both portrait and landscape. */
export const isPortrait = ({width, height} = getScreen()) => height >= width;
export const isLandscape = ({width, height} = getScreen()) => width >= height;

/** Recognizes tablets by their resolution. Screens with a low pixel density need fewer pixels. */
export const isTablet = (screen = getScreen()) => hasPixels(screen, screen.scale < 2 ? 1000 : 1900);
export const isPhone = (screen = getScreen()) => !isTablet(screen);
