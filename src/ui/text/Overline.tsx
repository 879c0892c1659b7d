import {legibly} from '#/l10n/legible';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

type Props = {size?: 'normal' | 'large'};

/** Wider than the theme's own spacing, and the same at both sizes. */
const SPACING = 1.12;

/** A small label in capitals. */
const Overline = styled.Text.attrs(legibly)<Props>`
  ${({size = 'normal', theme: {typography}}) =>
    setText({
      ...(size === 'normal' ? typography.overline : typography.overlineLarge),
      spacing: SPACING,
    })}
  color: ${white.mediumEmphasis};
`;

export default Overline;
