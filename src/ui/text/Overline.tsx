import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';
import {written} from './written';

type Props = {size?: 'normal' | 'large'};

/** Wider than the theme's own spacing, and the same at both sizes. */
const SPACING = 1.12;

/** A small label in capitals. */
const Overline = styled.Text.attrs(written)<Props>`
  ${({size = 'normal', theme: {typography}}) =>
    setText({
      ...(size === 'normal' ? typography.overline : typography.overlineLarge),
      // Arabic has none: its letters join.
      spacing: typography.overline.spacing && SPACING,
    })}
  color: ${white.mediumEmphasis};
`;

export default Overline;
