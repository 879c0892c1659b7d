import {play} from './scales/fontFamily';
import * as size from './scales/fontSize';
import {bold, normal} from './scales/fontWeight';
import * as spacing from './scales/letterSpacing';
import * as lineHeight from './scales/lineHeight';
import {uppercase} from './scales/textTransform';

/** How one kind of text is set. `spacing` is in px, as it stands. */
export type TextSetting = {
  size: string;
  weight: 'normal' | 'bold';
  font: string;
  lineHeight: number;
  spacing?: number;
  transform?: 'uppercase';
};

const set = (setting: Omit<TextSetting, 'font'>): TextSetting => ({font: play, ...setting});

export const h1 = set({
  size: size.xxxl,
  weight: bold,
  spacing: spacing.xxs,
  lineHeight: lineHeight.xxxl,
});
export const h2 = set({
  size: size.xxl,
  weight: bold,
  spacing: spacing.xs,
  lineHeight: lineHeight.xxl,
});
export const h3 = set({size: size.xl, weight: bold, lineHeight: lineHeight.xl});
export const h4 = set({
  size: size.l,
  weight: bold,
  spacing: spacing.s,
  lineHeight: lineHeight.l,
});
export const h5 = set({
  size: size.m,
  weight: bold,
  spacing: spacing.m,
  lineHeight: lineHeight.m,
});
export const h6 = set({size: size.s, weight: bold, lineHeight: lineHeight.xs});

export const largeText = set({
  size: size.s,
  weight: normal,
  spacing: spacing.s,
  lineHeight: lineHeight.s,
});
export const largeTextBold: TextSetting = {...largeText, weight: bold};
export const normalText = set({
  size: size.xs,
  weight: normal,
  spacing: spacing.l,
  lineHeight: lineHeight.xs,
});
export const normalTextBold: TextSetting = {...normalText, weight: bold};
export const button = set({
  size: size.xs,
  weight: bold,
  spacing: spacing.xl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
export const smallText = set({
  size: size.xxs,
  weight: normal,
  spacing: spacing.l,
  lineHeight: lineHeight.xxs,
});
export const smallTextBold: TextSetting = {...smallText, weight: bold};
export const xSmallText: TextSetting = {...smallText, size: size.xxxs};
export const overline = set({
  size: size.xxxs,
  weight: normal,
  spacing: spacing.xxxl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
export const overlineLarge: TextSetting = {...overline, size: size.xs, weight: bold};
export const notification = set({
  size: size.xxxs,
  weight: bold,
  spacing: spacing.xxl,
  lineHeight: lineHeight.xxs,
  transform: uppercase,
});
