import {Platform} from 'react-native';
import {textScale} from '#/platform/textScale';
import type {TextSetting} from '#/ui/theme/typography';

/** Phones turn "left" round by themselves where people write from right to left; browsers don't. */
const START = Platform.select({web: 'start', default: 'left'});
/** But not in a field: there Android takes "left" at its word. */
export const INPUT_START = Platform.select({web: 'start', default: 'auto'});

/** Phones find a font by themselves for the scripts that ours lacks; browsers are told which. */
export const fontFamily = Platform.select({
  web: (font: string) => `"${font}, system-ui, sans-serif"`,
  default: (font: string) => font,
});

/** A size of the theme as the text's owner wants to read it. */
export const fontSize = (size: string, atMost?: number | null) =>
  `${textScale.enlarge(Number.parseFloat(size), atMost)}px`;

/** The declarations that set a text as the theme says. */
export const setText = (
  {font, size, weight, lineHeight, spacing, transform}: TextSetting,
  maxFontSizeMultiplier?: number | null,
) => `
  font-family: ${fontFamily(font)};
  font-size: ${fontSize(size, maxFontSizeMultiplier)};
  font-weight: ${weight};
  line-height: ${textScale.enlarge(lineHeight, maxFontSizeMultiplier)}px;
  text-align: ${START};
  ${spacing === undefined ? '' : `letter-spacing: ${spacing}px;`}
  ${transform ? `text-transform: ${transform};` : ''}
`;
