import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {showNativeAlert, showNativeConfirm} from '#/platform/nativeAlert';

/** The phone's own dialogs, with their usual buttons. */
export function useAlerts() {
  const {formatMessage} = useIntl();
  return {
    confirm: (title: string, text: string, yes = formatMessage(sharedMessages.yes)) =>
      showNativeConfirm({title, text, yes, no: formatMessage(sharedMessages.cancel)}),
    explain: (title: string, text: string, button = formatMessage(sharedMessages.close)) =>
      showNativeAlert({title, text, button, onClose: () => {}}),
  };
}
