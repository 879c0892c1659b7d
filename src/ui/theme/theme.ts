import * as borderRadii from './borderRadii';
import * as breakpoints from './breakpoints';
import * as blackAndWhite from './colors/blackAndWhite';
import * as common from './colors/common';
import * as core from './colors/core';
import * as interaction from './colors/interaction';
import * as palette from './colors/palette';
import * as rank from './colors/rank';
import * as surfaces from './colors/surfaces';
import contentWidths from './contentWidths';
import effects from './effects';
import * as gradient from './gradient';
import type {Typography} from './typography';
import * as typography from './typography';

/** The default theme. `getThemeForLocale` adapts it to languages with special requirements. */
const theme = {
  typography,
  colors: {core, theme: surfaces, common, interaction, blackAndWhite, rank, palette},
  breakpoints,
  ...contentWidths,
  borderRadii,
  effects,
  gradient,
  /** Whether the capital form of "i" is "İ", as in Turkish. */
  hasDottedCapitals: false,
};

export type Theme = typeof theme;

const createThemeWithTypography = (transform: (setting: Typography) => Typography): Theme => ({
  ...theme,
  typography: Object.fromEntries(
    Object.entries(typography).map(([name, setting]) => [name, transform(setting)]),
  ) as Theme['typography'],
});

/** Increases the line height, because phones cut off tone marks that extend beyond the line. */
const raiseLine = (setting: Typography): Typography => ({
  ...setting,
  lineHeight: Math.max(setting.lineHeight, 1.5 * Number.parseFloat(setting.size)),
});

const THEMES = new Map<string, Theme>([
  ['th', createThemeWithTypography(raiseLine)],
  ['ar', createThemeWithTypography(setting => ({...raiseLine(setting), spacing: undefined}))],
  ['tr', {...theme, hasDottedCapitals: true}],
]);

export const getThemeForLocale = (locale: string): Theme => THEMES.get(locale) ?? theme;

export default theme;
