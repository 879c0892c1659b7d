import {layoutDirection} from '#/platform/layoutDirection';
import {blend} from './colors/translucent';
import type {GradientStop} from './gradient';
import type {Theme} from './theme';

/**
 * Tokens such as `white.full` are functions that take these props. Styled components pass their own
 * props. Other code passes `themeProps`.
 */
export type ThemeProps = {theme: Theme};

const GRID = 4;
export const unit = 'px';

/** Converts grid units to px. One unit is 4 px. */
export const sizing = (units: number) => units * GRID;
/** Converts grid units to a CSS length, e.g. 2 to "8px". */
export const makeSpace = (units: number) => `${sizing(units)}${unit}`;

/**
 * The steps of the spacing scale in grid units. `mc`, `lc` and `xxlc` are slightly smaller than
 * `m`, `l` and `xxl`.
 */
const UNITS = {
  xxs: 0.5,
  xs: 1,
  s: 2,
  mc: 3,
  m: 4,
  lc: 5,
  l: 6,
  xl: 8,
  xxlc: 10,
  xxl: 14,
  xxxl: 20,
};
type Step = keyof typeof UNITS;

const mapSteps = <Value>(createValue: (units: number) => Value) =>
  Object.fromEntries(
    Object.entries(UNITS).map(([step, units]) => [step, createValue(units)]),
  ) as Record<Step, Value>;

export const space = mapSteps(makeSpace);
/** `xxl` is 64 here but 56 in the other scales, because toasts need 64 px below the safe area. */
export const spaceWithoutUnits = {...mapSteps(sizing), xxl: sizing(16)};
/** A padding or margin on all four sides. */
export const inset = mapSteps(units => Array(4).fill(makeSpace(units)).join(' '));
/** A padding or margin only at the bottom. */
export const stack = mapSteps(units => `0 0 ${makeSpace(units)} 0`);
/** A padding or margin only on the right, or on the left in right-to-left languages. */
export const inline = mapSteps(units =>
  layoutDirection.needsManualMirroring ? `0 0 0 ${makeSpace(units)}` : `0 ${makeSpace(units)} 0 0`,
);
/** A padding that is smaller at the top and bottom than on the sides. */
export const insetSquish = {
  xxs: `${space.xxs} ${space.s}`,
  xs: `${space.xs} ${space.s}`,
  s: `${space.xs} ${space.m}`,
  m: `${space.s} ${space.l}`,
  l: `${space.m} ${space.xl}`,
};

const makeRole = (role: keyof Theme['colors']['core']) => ({
  enabled: ({theme}: ThemeProps) => theme.colors.core[role].enabled,
  hover: ({theme}: ThemeProps) => theme.colors.core[role].hover,
  focused: ({theme}: ThemeProps) => theme.colors.core[role].focused,
  pressed: ({theme}: ThemeProps) => theme.colors.core[role].pressed,
  highEmphasis: ({theme}: ThemeProps) => blend(theme.colors.core[role].emphasis.high),
  mediumEmphasis: ({theme}: ThemeProps) => blend(theme.colors.core[role].emphasis.medium),
  lowEmphasis: ({theme}: ThemeProps) => blend(theme.colors.core[role].emphasis.low),
});

export const primary = makeRole('primary');
export const premium = makeRole('premium');
export const secondary = makeRole('secondary');
export const alert = makeRole('alert');

/** Creates the tokens of black or white. All of them except `full` are translucent. */
const makeTone = (tone: keyof Theme['colors']['blackAndWhite']) => ({
  full: ({theme}: ThemeProps) => theme.colors.blackAndWhite[tone].full,
  highEmphasis: ({theme}: ThemeProps) => blend(theme.colors.blackAndWhite[tone].emphasis.high),
  mediumEmphasis: ({theme}: ThemeProps) => blend(theme.colors.blackAndWhite[tone].emphasis.medium),
  lowEmphasis: ({theme}: ThemeProps) => blend(theme.colors.blackAndWhite[tone].emphasis.low),
  disabled: ({theme}: ThemeProps) => blend(theme.colors.blackAndWhite[tone].disabled),
});

export const white = makeTone('white');
export const black = makeTone('black');

export const common = {
  caution: ({theme}: ThemeProps) => theme.colors.common.caution,
  win: ({theme}: ThemeProps) => theme.colors.common.win,
  info: ({theme}: ThemeProps) => theme.colors.common.info,
  success: ({theme}: ThemeProps) => theme.colors.common.success,
  error: ({theme}: ThemeProps) => theme.colors.common.error,
};

export const theme = {
  base: (props: ThemeProps) => props.theme.colors.theme.base,
  body: (props: ThemeProps) => props.theme.colors.theme.body,
  alt1: (props: ThemeProps) => props.theme.colors.theme.alt1,
  alt2: (props: ThemeProps) => props.theme.colors.theme.alt2,
  online: (props: ThemeProps) => props.theme.colors.palette.emerald50,
};

/** Overlay colors that show how an element reacts to the user. */
export const interaction = {
  hint: ({theme}: ThemeProps) => blend(theme.colors.interaction.hint),
  hover: ({theme}: ThemeProps) => blend(theme.colors.interaction.hover),
  focused: ({theme}: ThemeProps) => blend(theme.colors.interaction.focused),
  pressed: ({theme}: ThemeProps) => blend(theme.colors.interaction.pressed),
};

const fromPalette =
  <Name extends keyof Theme['colors']['palette']>(name: Name) =>
  ({theme}: ThemeProps) =>
    theme.colors.palette[name];

export const blue = {20: fromPalette('blue20'), 50: fromPalette('blue50')};
export const ruby = {100: fromPalette('ruby100'), 50: fromPalette('ruby50')};
export const emerald = {100: fromPalette('emerald100'), 50: fromPalette('emerald50')};
export const amber = {100: fromPalette('amber100'), 50: fromPalette('amber50')};
export const gray = {
  200: fromPalette('gray200'),
  40: fromPalette('gray40'),
  60: fromPalette('gray60'),
  70: fromPalette('gray70'),
  90: fromPalette('gray90'),
};

const makeRadius =
  (step: keyof Theme['borderRadii']) =>
  ({theme}: ThemeProps) =>
    `${theme.borderRadii[step]}${unit}`;

export const borderRadii = {
  s: makeRadius('s'),
  m: makeRadius('m'),
  l: makeRadius('l'),
  xl: makeRadius('xl'),
  xxl: makeRadius('xxl'),
  rounded: makeRadius('rounded'),
};

const makeShadow =
  (level: keyof Theme['effects']['shadow']) =>
  ({theme}: ThemeProps) => {
    const {hOffset, vOffset, blur, spread, ...color} = theme.effects.shadow[level];
    return [...[hOffset, vOffset, blur, spread].map(n => `${n}${unit}`), blend(color)].join(' ');
  };

export const shadow = {s: makeShadow('s'), m: makeShadow('m')};

/** Returns a CSS gradient from the bottom to the top. */
export const makeGradient = (stops: GradientStop[]) =>
  `linear-gradient(0deg, ${stops.map(stop => `${blend(stop)} ${stop.position}`).join(',')})`;

export const gradient = {
  light: ({theme}: ThemeProps) => makeGradient(theme.gradient.light),
  heavy: ({theme}: ThemeProps) => makeGradient(theme.gradient.heavy),
};

export const makeBreakpoint = (width: number) => `@media screen and (min-width: ${width}${unit})`;

const createBreakpoint =
  (step: keyof Theme['breakpoints']) =>
  ({theme}: ThemeProps) =>
    makeBreakpoint(theme.breakpoints[step]);

export const breakpoint = {
  xs: createBreakpoint('xs'),
  s: createBreakpoint('s'),
  m: createBreakpoint('m'),
  l: createBreakpoint('l'),
  xl: createBreakpoint('xl'),
  xxl: createBreakpoint('xxl'),
  xxxl: createBreakpoint('xxxl'),
};

export const contentMaxWidth = ({theme}: ThemeProps) => theme.contentMaxWidth;
export const halfContentMaxWidth = ({theme}: ThemeProps) => theme.halfContentMaxWidth;
export const narrowContentMaxWidth = ({theme}: ThemeProps) => theme.narrowContentMaxWidth;
export const secondaryContentMinWidth = ({theme}: ThemeProps) => theme.secondaryContentMinWidth;
export const secondaryContentMaxWidth = ({theme}: ThemeProps) => theme.secondaryContentMaxWidth;

export const zIndex = {
  sidebar: 9,
  leaderboardAd: 10,
  floaters: 15,
  navBar: 22,
  header: 30,
  upgradePage: 50,
  pageCover: 50,
  notification: 1000,
  modal: 2000,
  popout: 3000,
  dropdown: 3500,
};

/** Converts props to CSS declarations, except `children` and theme props, which aren't CSS. */
export const spreadProps = (props: Record<string, unknown>) =>
  Object.entries(props)
    .filter(([name]) => !/children|theme/.test(name))
    .map(([name, value]) => `${name}: ${value};\n`)
    .join('');
