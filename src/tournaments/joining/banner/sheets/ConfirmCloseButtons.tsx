/*
 * Stacks a confirm button over a close button, with a warning row on top when there are unsaved
 * changes. It keeps no state: the sheet that uses it works out whether confirming is possible and
 * handles both presses through the callbacks.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {common} from '#/ui/theme/tokens';
import {Row} from '../../layout';

interface Props {
  canConfirm: boolean;
  /** Whether a warning above the buttons says that there are unsaved changes. */
  hasUnsavedChanges?: boolean;
  /**
   * While this is true, the confirm button shows that it is loading and the close button is
   * disabled, so the sheet can't be closed from here in the middle of a request.
   */
  isSaving?: boolean;
  onConfirm: () => void;
  onClose: () => void;
}

/** The footer of the sheets that change a line-up. */
export function ConfirmCloseButtons({
  canConfirm,
  hasUnsavedChanges,
  isSaving,
  onConfirm,
  onClose,
}: Props) {
  const {formatMessage} = useIntl();
  return (
    <>
      {hasUnsavedChanges && (
        <Row>
          <Icon source={appIcons.icon_warning} color={common.caution(themeProps)} />
          <Text>{formatMessage(sharedMessages.unsavedChanges)}</Text>
        </Row>
      )}
      <WideButton disabled={!canConfirm} isLoading={isSaving} onPress={onConfirm}>
        {formatMessage(sharedMessages.confirm)}
      </WideButton>
      <WideButton color="alternative" disabled={isSaving} onPress={onClose}>
        {formatMessage(sharedMessages.close)}
      </WideButton>
    </>
  );
}
