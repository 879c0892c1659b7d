import {WideButton} from '#/ui/buttons/WideButton';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/** The button for the next step of a match, such as connecting to the game. */
export const NextStepButton = styled(WideButton)`
  margin-top: ${space.s};
`;
