import type {ComponentProps} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {useModal} from './useModal';

const Column = styled.View`
  gap: ${space.s};
`;

/**
 * The buttons of a dialog that confirms an irreversible action: a red button with the given props,
 * and a "Cancel" button that closes the dialog.
 */
export function DangerButtons(props: ComponentProps<typeof WideButton>) {
  const {formatMessage} = useIntl();
  const {close} = useModal();
  return (
    <Column>
      <WideButton {...props} color="alert" />
      {/* Disabled while loading, because a request can't be canceled after it was sent. */}
      <WideButton variant="text" color="hint" disabled={props.isLoading} onPress={close}>
        {formatMessage(sharedMessages.cancel)}
      </WideButton>
    </Column>
  );
}
