import {Platform} from 'react-native';
import {textScale} from '#/platform/textScale';
import type {Typography} from '#/ui/theme/typography';

/** Phones turn "left" round by themselves where people write from right to left; browsers don't. */
const TEXT_ALIGN = Platform.select({web: 'start', default: 'left'});
/** But not in a field: there Android takes "left" at its word. */
export const INPUT_TEXT_ALIGN = Platform.select({web: 'start', default: 'auto'});

/** Phones find a font by themselves for the scripts that ours lacks; browsers are told which. */
export const getFontFamily = Platform.select({
  web: (font: string) => `"${font}, system-ui, sans-serif"`,
  default: (font: string) => font,
});

/** A size of the theme as the text's owner wants to read it. */
export const getScaledFontSize = (size: string, maxScale?: number | null) =>
  `${textScale.scale(Number.parseFloat(size), maxScale)}px`;

/** The declarations that set a text as the theme says. */
export const getTypographyCss = (
  {font, size, weight, lineHeight, spacing, transform}: Typography,
  maxFontSizeMultiplier?: number | null,
) => `
  font-family: ${getFontFamily(font)};
  font-size: ${getScaledFontSize(size, maxFontSizeMultiplier)};
  font-weight: ${weight};
  line-height: ${textScale.scale(lineHeight, maxFontSizeMultiplier)}px;
  text-align: ${TEXT_ALIGN};
  ${spacing === undefined ? '' : `letter-spacing: ${spacing}px;`}
  ${transform ? `text-transform: ${transform};` : ''}
`;
