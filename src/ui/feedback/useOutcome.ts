import {useIntl} from 'react-intl';
import {errorText} from '#/core/rest/errors';
import {currentSession} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {themed} from '#/ui/theme/styled';
import {alert} from '#/ui/theme/tokens';
import {useToast} from './useToast';

/** The toasts that tell how something has ended. */
export function useOutcome() {
  const {formatMessage} = useIntl();
  const {open} = useToast();
  const succeeded = (title: string) =>
    open({title, iconSource: appIcons.icon_check_circle, showCloseButton: true});
  const failed = (title: string) =>
    open({title, iconSource: appIcons.icon_circle_cross_red, iconColor: alert.enabled(themed)});

  /** Waits for a write, says how it went, and gives whether it succeeded. Without a text, success is silent. */
  async function tell(write: Promise<unknown>, success?: string): Promise<boolean> {
    const session = currentSession();
    const failure = await write.then(
      () => undefined,
      error => ({error}),
    );
    if (session !== currentSession()) return false;
    if (failure) failed(errorText(failure.error, formatMessage(sharedMessages.somethingWentWrong)));
    else if (success) succeeded(success);
    return !failure;
  }
  return {succeeded, failed, tell};
}
