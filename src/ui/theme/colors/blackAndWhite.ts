/*
 * Derives the same strengths for black and white. All except `full` are pairs that `blend`
 * converts to `rgba()`.
 */
import * as opacity from '../scales/opacity';
import {gray0, gray100} from './palette';

const makeTone = (color: string) => ({
  full: color,
  emphasis: {
    high: {color, opacity: opacity.xxl},
    medium: {color, opacity: opacity.xl},
    low: {color, opacity: opacity.l},
  },
  disabled: {color, opacity: opacity.s},
});

export const black = makeTone(gray100);
export const white = makeTone(gray0);
