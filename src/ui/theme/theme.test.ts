/*
 * Compares the theme and its tokens with the values of the design. Text styles are read directly
 * from the theme, both the default one and those of Thai and Arabic. Colors, radii, shadows,
 * gradients and breakpoints are read through the token functions, so these tests also cover the
 * conversion to CSS. Spacing doesn't depend on the theme and is checked as plain values.
 */
import theme, {getThemeForLocale} from './theme';
import * as tokens from './tokens';

/**
 * Takes the place of the props that a styled component would pass to a token.
 */
const themed = {theme};

test('uses the text styles of the design', () => {
  const settings = Object.entries(theme.typography).map(
    ([name, {size, weight, spacing, lineHeight, transform}]) =>
      [name, size, weight, spacing ?? '-', lineHeight, transform ?? '-'].join(' '),
  );
  // Sorting makes the comparison independent of the order in which the styles are exported.
  expect(settings.sort()).toEqual([
    'button 14px bold 0.03 16 uppercase',
    'h1 68px bold -0.015 80 -',
    'h2 50px bold -0.005 56 -',
    'h3 38px bold - 44 -',
    'h4 28px bold 0.0025 32 -',
    'h5 22px bold 0.005 28 -',
    'h6 16px bold - 20 -',
    'largeText 16px normal 0.0025 24 -',
    'largeTextBold 16px bold 0.0025 24 -',
    'normalText 14px normal 0.02 20 -',
    'normalTextBold 14px bold 0.02 20 -',
    'notification 10px bold 0.05 16 uppercase',
    'overline 10px normal 0.15 16 uppercase',
    'overlineLarge 14px bold 0.15 16 uppercase',
    'smallText 12px normal 0.02 16 -',
    'smallTextBold 12px bold 0.02 16 -',
    'xSmallText 10px normal 0.02 16 -',
  ]);
});

test.each(['th', 'ar'])('makes the lines of all texts in %s high enough for tone marks', locale => {
  // Collects the styles that break the rule instead of only counting them, so that a failure shows
  // their names. A 68 px heading, for example, needs a line of 102 px instead of its usual 80.
  const tight = Object.entries(getThemeForLocale(locale).typography).filter(
    ([, {size, lineHeight}]) => lineHeight < 1.5 * Number.parseFloat(size),
  );
  expect(tight).toEqual([]);
});

// Each row has a token function and the CSS that it must return. For example,
// `secondary.lowEmphasis` takes `gray50`, where hex 48 is 72, and adds the opacity 0.08.
test.each([
  ['primary enabled', tokens.primary.enabled, '#ff5500'],
  ['premium hover', tokens.premium.hover, '#47e36e'],
  ['secondary focused', tokens.secondary.focused, '#8c8c8c'],
  ['alert pressed', tokens.alert.pressed, '#ff778f'],
  ['alert highEmphasis', tokens.alert.highEmphasis, 'rgba(255, 0, 43, 0.24)'],
  ['secondary lowEmphasis', tokens.secondary.lowEmphasis, 'rgba(72, 72, 72, 0.08)'],
  ['white mediumEmphasis', tokens.white.mediumEmphasis, 'rgba(255, 255, 255, 0.6)'],
  ['white disabled', tokens.white.disabled, 'rgba(255, 255, 255, 0.2)'],
  ['black lowEmphasis', tokens.black.lowEmphasis, 'rgba(0, 0, 0, 0.38)'],
  ['interaction pressed', tokens.interaction.pressed, 'rgba(255, 255, 255, 0.24)'],
  ['theme body', tokens.theme.body, '#161616'],
  ['theme base', tokens.theme.base, '#1f1f1f'],
  ['theme alt1', tokens.theme.alt1, '#303030'],
  ['theme alt2', tokens.theme.alt2, '#484848'],
  ['ruby 100', tokens.ruby[100], '#660e1d'],
  ['round ends', tokens.borderRadii.rounded, '99999px'],
  ['shadow m', tokens.shadow.m, '0px 4px 16px 4px rgba(0, 0, 0, 0.6)'],
  [
    'heavy gradient',
    tokens.gradient.heavy,
    'linear-gradient(0deg, rgba(22, 22, 22, 1) 0%,rgba(22, 22, 22, 0.6) 50%,rgba(22, 22, 22, 0.38) 100%)',
  ],
  ['breakpoint l', tokens.breakpoint.l, '@media screen and (min-width: 1080px)'],
])('the token %s has the value of the design', (_, read, value) =>
  expect(read(themed)).toBe(value),
);

test('derives all spacing from a grid of 4 px', () => {
  const {space, spaceWithoutUnits, inset, insetSquish, stack, inline, sizing} = tokens;
  expect(Object.values(space).join(' ')).toBe(
    '2px 4px 8px 12px 16px 20px 24px 32px 40px 56px 80px',
  );
  // `xxl` is 64 here because it has 16 units of its own, while `space.xxl` has 14 units and is 56
  // px.
  expect([spaceWithoutUnits.xl, spaceWithoutUnits.xxl, spaceWithoutUnits.xxxl]).toEqual([
    32, 64, 80,
  ]);
  // The space of `inline` is on the right here, which is the result without manual mirroring.
  expect([inset.xxs, stack.xxl, inline.s]).toEqual(['2px 2px 2px 2px', '0 0 56px 0', '0 8px 0 0']);
  expect(Object.values(insetSquish)).toEqual([
    '2px 8px',
    '4px 8px',
    '4px 16px',
    '8px 24px',
    '16px 32px',
  ]);
  // Fractions and negative numbers of units are allowed, and the results are numbers without "px".
  expect([sizing(0.5), sizing(-2)]).toEqual([2, -8]);
});

// The filter looks for "theme" anywhere in a name, which is why `subtheme` is left out too.
test('converts props to CSS declarations, except children and theme props', () => {
  expect(tokens.spreadProps({color: 'red', subtheme: 1, children: 2, width: 3})).toBe(
    'color: red;\nwidth: 3;\n',
  );
});
