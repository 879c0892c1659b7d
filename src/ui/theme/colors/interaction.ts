/*
 * Defines white overlays that become stronger from a hint (0.04) to a press (0.24).
 */
import * as opacity from '../scales/opacity';
import {gray0} from './palette';

export const hint = {color: gray0, opacity: opacity.xxxs};
export const hover = {color: gray0, opacity: opacity.xxs};
export const focused = {color: gray0, opacity: opacity.xs};
export const pressed = {color: gray0, opacity: opacity.m};
