import {WideButton} from '#/ui/buttons/WideButton';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/** The next step of a match. */
export const NextStepButton = styled(WideButton)`
  margin-top: ${space.s};
`;
