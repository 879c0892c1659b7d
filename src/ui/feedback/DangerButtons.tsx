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

/** The foot of a dialog about what can't be undone: a red button with these props, and "Cancel". */
export function DangerButtons(props: ComponentProps<typeof WideButton>) {
  const {formatMessage} = useIntl();
  const {close} = useModal();
  return (
    <Column>
      <WideButton {...props} color="alert" />
      {/* What has been sent can't be taken back. */}
      <WideButton variant="text" color="hint" disabled={props.isLoading} onPress={close}>
        {formatMessage(sharedMessages.cancel)}
      </WideButton>
    </Column>
  );
}
