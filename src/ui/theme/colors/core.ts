/*
 * Defines the colors of the interactive roles, each with the same states and emphasis levels.
 */
import * as opacity from '../scales/opacity';
import {
  emerald20,
  emerald30,
  emerald40,
  emerald50,
  gray20,
  gray30,
  gray40,
  gray50,
  orange20,
  orange30,
  orange40,
  orange50,
  ruby20,
  ruby30,
  ruby40,
  ruby50,
} from './palette';

/**
 * The callers pass ever lighter shades, from 50 when enabled to 20 when pressed. The emphasis
 * levels instead keep the enabled color and lower its opacity from 0.24 to 0.08.
 */
const makeRole = (enabled: string, hover: string, focused: string, pressed: string) => ({
  enabled,
  hover,
  focused,
  pressed,
  emphasis: {
    high: {color: enabled, opacity: opacity.m},
    medium: {color: enabled, opacity: opacity.xs},
    low: {color: enabled, opacity: opacity.xxs},
  },
});

export const primary = makeRole(orange50, orange40, orange30, orange20);
export const premium = makeRole(emerald50, emerald40, emerald30, emerald20);
export const secondary = makeRole(gray50, gray40, gray30, gray20);
export const alert = makeRole(ruby50, ruby40, ruby30, ruby20);
