/*
 * Combines the theme's `notification` typography with full white. `maxFontSizeMultiplier` is
 * passed on to the function that builds the typography CSS.
 */
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

/** The text in badges and tags. */
const BadgeText = styled.Text.attrs(getTextAttrs)`
  ${({theme, maxFontSizeMultiplier}) => getTypographyCss(theme.typography.notification, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default BadgeText;
