import Button from '#/ui/buttons/Button';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/** The next step of a match. */
export const WideButton = styled(Button).attrs({variant: 'filled' as const})`
  align-self: stretch;
  margin-top: ${space.s};
`;
