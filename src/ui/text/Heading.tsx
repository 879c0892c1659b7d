import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

type Props = {
  /** 1 is the largest. */
  size: 1 | 2 | 3 | 4 | 5 | 6;
};

const Heading = styled.Text.attrs(getTextAttrs).attrs<Props>(({size}) => ({
  accessibilityRole: 'header',
  'aria-level': size,
}))`
  ${({size, theme, maxFontSizeMultiplier}) => getTypographyCss(theme.typography[`h${size}`] ?? theme.typography.h6, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default Heading;
