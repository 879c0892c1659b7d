import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';
import {written} from './written';

/** The label of a button. */
const ButtonText = styled.Text.attrs(written)`
  ${({theme, maxFontSizeMultiplier}) => setText(theme.typography.button, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default ButtonText;
