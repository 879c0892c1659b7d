import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

type Props = {size?: 'normal' | 'large'};

/** The letter spacing of both sizes, in px. It replaces the theme's smaller letter spacing. */
const SPACING = 1.12;

/** A small label in capital letters, usually above a title. */
const Overline = styled.Text.attrs(getTextAttrs)<Props>`
  ${({size = 'normal', theme: {typography}}) =>
    getTypographyCss({
      ...(size === 'normal' ? typography.overline : typography.overlineLarge),
      // The Arabic theme has no letter spacing, because Arabic letters are connected.
      spacing: typography.overline.spacing && SPACING,
    })}
  color: ${white.mediumEmphasis};
`;

export default Overline;
