import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import Text from './Text';

/** Body text that steps back: a count, a time, a remark. */
export const SecondaryText = styled(Text)`
  color: ${white.mediumEmphasis};
`;
