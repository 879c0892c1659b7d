import {Platform} from 'react-native';
import type {TextSetting} from '#/ui/theme/typography';

/** Phones turn "left" round by themselves where people write from right to left; browsers don't. */
const START = Platform.select({web: 'start', default: 'left'});

/** The declarations that set a text as the theme says. */
export const setText = ({font, size, weight, lineHeight, spacing, transform}: TextSetting) => `
  font-family: ${font};
  font-size: ${size};
  font-weight: ${weight};
  line-height: ${lineHeight}px;
  text-align: ${START};
  ${spacing === undefined ? '' : `letter-spacing: ${spacing}px;`}
  ${transform ? `text-transform: ${transform};` : ''}
`;
