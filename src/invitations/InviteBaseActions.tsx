import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import type {RequirementError} from '#/games/data/requirements';
import {ErrorsAccordion} from '#/hubs/joining/ErrorsAccordion';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Actions = styled.View`
  gap: ${space.s};
`;

type Props = {
  errors?: RequirementError[];
  game?: string;
  shouldReconnectAccount?: boolean;
  onIgnore: () => void;
  /** The accept button. Hidden while the player doesn't meet the requirements. */
  children: ReactNode;
};

/**
 * Shows the buttons below an invite. "Ignore" is always shown, because the screen has no header
 * with a back button.
 */
export function InviteBaseActions({
  errors,
  game,
  shouldReconnectAccount,
  onIgnore,
  children,
}: Props) {
  const {formatMessage} = useIntl();
  const acceptButton =
    game && shouldReconnectAccount ? <RegisterGameButton gameId={game} isReconnect /> : children;
  return (
    <Actions>
      {errors?.length ? <ErrorsAccordion errors={errors} /> : acceptButton}
      <WideButton color="alternative" onPress={onIgnore}>
        {formatMessage(sharedMessages.ignore)}
      </WideButton>
    </Actions>
  );
}
