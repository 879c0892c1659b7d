import {Platform} from 'react-native';
import {textScale} from '#/platform/textScale';
import type {Typography} from '#/ui/theme/typography';

/** Phones swap "left" and "right" in right-to-left languages. Browsers need "start" instead. */
const TEXT_ALIGN = Platform.select({web: 'start', default: 'left'});
/** In text fields, phones need "auto", because Android doesn't swap "left" and "right" there. */
export const INPUT_TEXT_ALIGN = Platform.select({web: 'start', default: 'auto'});

/**
 * Adds fallback fonts for characters that the app's font lacks. Phones choose fallback fonts
 * automatically.
 */
export const getFontFamily = Platform.select({
  web: (font: string) => `"${font}, system-ui, sans-serif"`,
  default: (font: string) => font,
});

/** Applies the user's text size in the browser build. Phones scale all text automatically. */
export const getScaledFontSize = (size: string, maxScale?: number | null) =>
  `${textScale.scale(Number.parseFloat(size), maxScale)}px`;

/** Returns the CSS for one of the theme's text styles. */
export const getTypographyCss = (
  {font, size, weight, lineHeight, spacing, transform}: Typography,
  maxFontSizeMultiplier?: number | null,
) => `
  font-family: ${getFontFamily(font)};
  font-size: ${getScaledFontSize(size, maxFontSizeMultiplier)};
  font-weight: ${weight};
  line-height: ${textScale.scaleLineHeight(lineHeight, maxFontSizeMultiplier)}px;
  text-align: ${TEXT_ALIGN};
  ${spacing === undefined ? '' : `letter-spacing: ${spacing}px;`}
  ${transform ? `text-transform: ${transform};` : ''}
`;
