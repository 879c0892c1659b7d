import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

/** The label of a button. */
const ButtonText = styled.Text`
  ${({theme}) => setText(theme.typography.button)}
  color: ${white.full};
`;

export default ButtonText;
