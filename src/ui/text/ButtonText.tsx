import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

/** The label of a button. */
const ButtonText = styled.Text`
  ${({theme, maxFontSizeMultiplier}) => setText(theme.typography.button, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default ButtonText;
