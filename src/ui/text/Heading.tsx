import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

type Props = {
  /** 1 is the largest. */
  size: 1 | 2 | 3 | 4 | 5 | 6;
  /** Whether this is the title of the screen. Screen readers distinguish it from other headings. */
  isScreenTitle?: boolean;
};

const Heading = styled.Text.attrs(getTextAttrs).attrs<Props>(
  // A title can be empty while it loads. Screen readers would announce the empty heading.
  ({children, isScreenTitle}) =>
    children || children === 0
      ? {accessibilityRole: 'header', 'aria-level': isScreenTitle ? 1 : 2}
      : {},
)`
  ${({size, theme, maxFontSizeMultiplier}) => getTypographyCss(theme.typography[`h${size}`] ?? theme.typography.h6, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default Heading;
