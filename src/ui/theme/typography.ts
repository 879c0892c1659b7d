/*
 * Builds the app's text styles from the shared scales for size, weight, letter spacing and line
 * height. Base styles go through one helper that supplies the font, and variants are spread from a
 * finished style, so they follow later changes to it. The objects are created once, when the
 * module loads, so a base style must stand above the variants that spread it.
 */
import {play} from './scales/fontFamily';
import * as size from './scales/fontSize';
import {bold, normal} from './scales/fontWeight';
import * as spacing from './scales/letterSpacing';
import * as lineHeight from './scales/lineHeight';
import {uppercase} from './scales/textTransform';

/** A text style. `spacing` is the letter spacing in px. */
export type Typography = {
  size: string;
  weight: 'normal' | 'bold';
  font: string;
  lineHeight: number;
  spacing?: number;
  transform?: 'uppercase';
};

/**
 * The parameter type leaves out `font`, so a style that sets its own font must be written as a
 * plain `Typography` object.
 */
const createTypography = (setting: Omit<Typography, 'font'>): Typography => ({
  font: play,
  ...setting,
});

export const h1 = createTypography({
  size: size.xxxl,
  weight: bold,
  spacing: spacing.xxs,
  lineHeight: lineHeight.xxxl,
});
export const h2 = createTypography({
  size: size.xxl,
  weight: bold,
  spacing: spacing.xs,
  lineHeight: lineHeight.xxl,
});
/**
 * `spacing` is absent here, not 0, so code that reads a style must handle undefined.
 */
export const h3 = createTypography({size: size.xl, weight: bold, lineHeight: lineHeight.xl});
export const h4 = createTypography({
  size: size.l,
  weight: bold,
  spacing: spacing.s,
  lineHeight: lineHeight.l,
});
export const h5 = createTypography({
  size: size.m,
  weight: bold,
  spacing: spacing.m,
  lineHeight: lineHeight.m,
});
export const h6 = createTypography({size: size.s, weight: bold, lineHeight: lineHeight.xs});

export const largeText = createTypography({
  size: size.s,
  weight: normal,
  spacing: spacing.s,
  lineHeight: lineHeight.s,
});
export const largeTextBold: Typography = {...largeText, weight: bold};
export const normalText = createTypography({
  size: size.xs,
  weight: normal,
  spacing: spacing.l,
  lineHeight: lineHeight.xs,
});
export const normalTextBold: Typography = {...normalText, weight: bold};
export const button = createTypography({
  size: size.xs,
  weight: bold,
  spacing: spacing.xl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
export const smallText = createTypography({
  size: size.xxs,
  weight: normal,
  spacing: spacing.l,
  lineHeight: lineHeight.xxs,
});
export const smallTextBold: Typography = {...smallText, weight: bold};
/**
 * Only the size differs: the line height and letter spacing remain those of `smallText`.
 */
export const xSmallText: Typography = {...smallText, size: size.xxxs};
export const overline = createTypography({
  size: size.xxxs,
  weight: normal,
  spacing: spacing.xxxl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
/**
 * Keeps the uppercase transform, letter spacing and line height of `overline`, although its text
 * is larger.
 */
export const overlineLarge: Typography = {...overline, size: size.xs, weight: bold};
export const notification = createTypography({
  size: size.xxxs,
  weight: bold,
  spacing: spacing.xxl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
