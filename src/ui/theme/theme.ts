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

/** The app's one look. Only what a language's letters need differs from it: `getThemeForLocale`. */
const theme = {
  typography,
  colors: {core, theme: surfaces, common, interaction, blackAndWhite, rank, palette},
  breakpoints,
  ...contentWidths,
  borderRadii,
  effects,
  gradient,
  /** Whether the capital of "i" keeps its dot. */
  hasDottedCapitals: false,
};

export type Theme = typeof theme;

const createThemeWithTypography = (transform: (setting: Typography) => Typography): Theme => ({
  ...theme,
  typography: Object.fromEntries(
    Object.entries(typography).map(([name, setting]) => [name, transform(setting)]),
  ) as Theme['typography'],
});

/** Phones cut off what stands out of a line, as tone marks would. */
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
