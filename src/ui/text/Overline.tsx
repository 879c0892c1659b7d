import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

type Props = {size?: 'normal' | 'large'};

/** Wider than the theme's own spacing, and the same at both sizes. */
const SPACING = 1.12;

/** A small label in capitals. */
const Overline = styled.Text.attrs(getTextAttrs)<Props>`
  ${({size = 'normal', theme: {typography}}) =>
    getTypographyCss({
      ...(size === 'normal' ? typography.overline : typography.overlineLarge),
      // Arabic has none: its letters join.
      spacing: typography.overline.spacing && SPACING,
    })}
  color: ${white.mediumEmphasis};
`;

export default Overline;
