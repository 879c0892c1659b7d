import {Vibration} from 'react-native';

/** Durations in ms: a pause, a vibration, and so on in turn. Android only; iOS has one length. */
export const vibrate = (pattern: number[]): void => Vibration.vibrate(pattern);
