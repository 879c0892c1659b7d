import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

/** What stands in counters and tags. */
const BadgeText = styled.Text`
  ${({theme}) => setText(theme.typography.notification)}
  color: ${white.full};
`;

export default BadgeText;
