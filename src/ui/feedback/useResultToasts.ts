import {useIntl} from 'react-intl';
import type {ToastConfig} from '#/core/feedback/toasts';
import {getErrorMessage} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {themeProps} from '#/ui/theme/styled';
import {alert, premium} from '#/ui/theme/tokens';
import {useToast} from './useToast';
import {waitForSuccess} from './waitForSuccess';

/** Returns functions that show toasts about the success or failure of an action. */
export function useResultToasts() {
  const {formatMessage} = useIntl();
  const {open} = useToast();
  const showConfirmation = (title: ToastConfig['title'], options?: ToastConfig) =>
    open({
      title,
      iconSource: appIcons.icon_check_alone,
      iconColor: premium.enabled(themeProps),
      ...options,
    });
  const showSuccess = (title: string) => showConfirmation(title, {showCloseButton: true});
  const showFailure = (title: ToastConfig['title'], options?: ToastConfig) =>
    open({
      title,
      iconSource: appIcons.icon_circle_cross_red,
      iconColor: alert.enabled(themeProps),
      ...options,
    });
  /**
   * Shows the error message from the server's response, or a general message if the response has
   * none.
   */
  const showServerError = (error: unknown) =>
    showFailure(getErrorMessage(error, formatMessage(sharedMessages.somethingWentWrong)));

  /**
   * Waits until a request has finished, and returns whether it succeeded. Shows an error toast if
   * the request failed. Otherwise shows the text `success`, if there is one.
   */
  async function showResult(request: Promise<unknown>, success?: string): Promise<boolean> {
    const hasSucceeded = await waitForSuccess(request, showServerError);
    if (hasSucceeded && success) showSuccess(success);
    return hasSucceeded;
  }

  return {showSuccess, showConfirmation, showFailure, showServerError, showResult};
}
