import {Dimensions, type ScaledSize} from 'react-native';

type Screen = Pick<ScaledSize, 'width' | 'height' | 'scale'>;

const current = (): Screen => Dimensions.get('screen');
/** Whether one side has that many real pixels. */
const reaches = ({width, height, scale}: Screen, pixels: number) =>
  Math.max(width, height) * scale >= pixels;

/** A square screen is both. */
export const isPortrait = ({width, height} = current()) => height >= width;
export const isLandscape = ({width, height} = current()) => width >= height;

export const isTablet = (screen = current()) => reaches(screen, screen.scale < 2 ? 1000 : 1900);
export const isPhone = (screen = current()) => !isTablet(screen);
