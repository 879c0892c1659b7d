import styled from '#/ui/theme/styled';
import {sizing, theme} from '#/ui/theme/tokens';

/** A rounded surface. An elevated card has a different color than the screen's background. */
const Card = styled.View<{elevated?: boolean}>`
  overflow: hidden;
  border-radius: ${sizing(1)}px;
  background-color: ${({elevated, ...props}) => (elevated ? theme.base : theme.body)(props)};
`;

export default Card;
