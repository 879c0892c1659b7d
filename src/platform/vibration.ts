import {Vibration} from 'react-native';

/** Plays alternating pauses and vibrations, in ms. On iOS, all vibrations have the same length. */
export const vibrate = (pattern: number[]): void => Vibration.vibrate(pattern);
