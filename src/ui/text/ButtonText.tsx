/*
 * Applies the theme's `button` typography and a white default color, which `styled(ButtonText)`
 * can override, as in `PrimaryNav`.
 */
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {getTextAttrs} from './textAttrs';
import {getTypographyCss} from './typographyCss';

const ButtonText = styled.Text.attrs(getTextAttrs)`
  ${({theme, maxFontSizeMultiplier}) => getTypographyCss(theme.typography.button, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default ButtonText;
