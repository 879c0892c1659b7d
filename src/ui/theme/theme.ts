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
import * as typography from './typography';

/** The app's one look. There is no other theme, and nothing changes this one. */
const theme = {
  typography,
  colors: {core, theme: surfaces, common, interaction, blackAndWhite, rank, palette},
  breakpoints,
  ...contentWidths,
  borderRadii,
  effects,
  gradient,
};

export type Theme = typeof theme;

export default theme;
