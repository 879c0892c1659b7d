/*
 * Defines fades of the screen background, which `makeGradient` draws from the bottom up.
 */
import {body} from './colors/surfaces';
import type {Translucent} from './colors/translucent';
import * as opacity from './scales/opacity';

export type GradientStop = Translucent & {position: string};

/**
 * Both fades start solid and reach 0.6 halfway; `light` ends at 0 and `heavy` at 0.38.
 */
const fade = (middle: number, end: number): GradientStop[] => [
  {color: body, opacity: 1, position: '0%'},
  {color: body, opacity: middle, position: '50%'},
  {color: body, opacity: end, position: '100%'},
];

export const light = fade(opacity.xl, 0);
export const heavy = fade(opacity.xl, opacity.l);
