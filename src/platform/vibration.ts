import {Vibration} from 'react-native';

/** The pattern alternates pauses and vibrations, in ms. On iOS, vibrations have a fixed length. */
export const vibrate = (pattern: number[]): void => Vibration.vibrate(pattern);
