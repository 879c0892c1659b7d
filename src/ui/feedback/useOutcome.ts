import {useIntl} from 'react-intl';
import type {ToastConfig} from '#/core/feedback/toasts';
import {errorText} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {themed} from '#/ui/theme/styled';
import {alert, premium} from '#/ui/theme/tokens';
import {attempt} from './attempt';
import {useToast} from './useToast';

/** The toasts that tell how something has ended. */
export function useOutcome() {
  const {formatMessage} = useIntl();
  const {open} = useToast();
  const confirmed = (title: ToastConfig['title'], looks?: ToastConfig) =>
    open({
      title,
      iconSource: appIcons.icon_check_alone,
      iconColor: premium.enabled(themed),
      ...looks,
    });
  const succeeded = (title: string) => confirmed(title, {showCloseButton: true});
  const failed = (title: ToastConfig['title'], looks?: ToastConfig) =>
    open({
      title,
      iconSource: appIcons.icon_circle_cross_red,
      iconColor: alert.enabled(themed),
      ...looks,
    });
  /** In the service's own words, where it has any. */
  const refused = (error: unknown) =>
    failed(errorText(error, formatMessage(sharedMessages.somethingWentWrong)));

  /** Waits for a write, says how it went, and gives whether it succeeded. Without a text, success is silent. */
  async function tell(write: Promise<unknown>, success?: string): Promise<boolean> {
    const isDone = await attempt(write, refused);
    if (isDone && success) succeeded(success);
    return isDone;
  }

  return {succeeded, confirmed, failed, refused, tell};
}
