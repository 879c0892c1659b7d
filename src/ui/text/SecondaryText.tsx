import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import Text from './Text';

/** Less prominent body text, e.g. for a count or a time. */
export const SecondaryText = styled(Text)`
  color: ${white.mediumEmphasis};
`;
