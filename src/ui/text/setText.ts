import {Platform} from 'react-native';
import type {TextSetting} from '#/ui/theme/typography';

/** Phones turn "left" round by themselves where people write from right to left; browsers don't. */
const START = Platform.select({web: 'start', default: 'left'});

/** Phones find a font by themselves for the scripts that ours lacks; browsers are told which. */
export const fontFamily = Platform.select({
  web: (font: string) => `"${font}, system-ui, sans-serif"`,
  default: (font: string) => font,
});

/** The declarations that set a text as the theme says. */
export const setText = ({font, size, weight, lineHeight, spacing, transform}: TextSetting) => `
  font-family: ${fontFamily(font)};
  font-size: ${size};
  font-weight: ${weight};
  line-height: ${lineHeight}px;
  text-align: ${START};
  ${spacing === undefined ? '' : `letter-spacing: ${spacing}px;`}
  ${transform ? `text-transform: ${transform};` : ''}
`;
