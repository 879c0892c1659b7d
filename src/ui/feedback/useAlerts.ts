/*
 * Lets components open the platform's native dialogs with just a title and a text, and adds the
 * labels in the current language.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {showNativeAlert, showNativeConfirm} from '#/platform/nativeAlert';

/** Returns functions that open native dialogs. The button labels have translated defaults. */
export function useAlerts() {
  const {formatMessage} = useIntl();
  return {
    // A caller can replace only the label that confirms. The default also applies if `undefined`
    // is passed.
    confirm: (title: string, text: string, confirmLabel = formatMessage(sharedMessages.yes)) =>
      showNativeConfirm({
        title,
        text,
        confirmLabel,
        cancelLabel: formatMessage(sharedMessages.cancel),
        isClearQuestion: true,
      }),
    // Closing this alert has no consequence, hence the empty `onClose`.
    showAlert: (title: string, text: string, button = formatMessage(sharedMessages.close)) =>
      showNativeAlert({title, text, button, onClose: () => {}}),
  };
}
