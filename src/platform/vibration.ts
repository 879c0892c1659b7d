import {Vibration} from 'react-native';

/**
 * Vibrates. The pattern contains the lengths of a pause, a vibration, a pause and so on, in ms. On
 * iOS, all vibrations have the same length.
 */
export const vibrate = (pattern: number[]): void => Vibration.vibrate(pattern);
