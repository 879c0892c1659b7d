import {legibly} from '#/l10n/legible';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

/** The label of a button. */
const ButtonText = styled.Text.attrs(legibly)`
  ${({theme, maxFontSizeMultiplier}) => setText(theme.typography.button, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default ButtonText;
