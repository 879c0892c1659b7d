import styled from '#/ui/theme/styled';
import {sizing, theme} from '#/ui/theme/tokens';

/** A rounded surface; an elevated one stands out from the screen. */
const Card = styled.View<{elevated?: boolean}>`
  overflow: hidden;
  border-radius: ${sizing(1)}px;
  background-color: ${({elevated, ...props}) => (elevated ? theme.base : theme.body)(props)};
`;

export default Card;
