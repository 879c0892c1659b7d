import {useIntl} from 'react-intl';
import {selectCurrentUserId, selectEmailVerified} from '#/auth/currentUser/account';
import {useAwaitableDispatch} from '#/core/requests/createUseDispatchableRequestHook';
import {errorCode, errorText} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {currentSession} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {navigateToNavigator} from '#/navigation/navigationService';
import {useToast} from '#/ui/feedback/useToast';
import {appIcons} from '#/ui/media/appIcons';
import {themed} from '#/ui/theme/styled';
import {alert, white} from '#/ui/theme/tokens';
import {useAskForVerificationEmail} from './hooks';
import {useTurnstile} from './TurnstileProvider';

const MAIL_SENT_ALREADY = 'err_br0';

/** The whole way to a verified address: the captcha, the mail, and the screen for its code. */
export function useVerifyEmail() {
  const {formatMessage} = useIntl();
  const toast = useToast();
  const userId = useAppSelector(selectCurrentUserId);
  const isEmailVerified = useAppSelector(selectEmailVerified);
  const {getCaptchaToken, setCaptchaToken} = useTurnstile();
  const {dispatchRequest, isLoading} = useAwaitableDispatch(useAskForVerificationEmail());

  const describe = (error: unknown) =>
    errorCode(error) === MAIL_SENT_ALREADY
      ? {
          title: formatMessage(sharedMessages.changeEmailError429),
          iconSource: appIcons.icon_info,
          iconColor: white.full(themed),
        }
      : {
          title: errorText(error, formatMessage(sharedMessages.somethingWentWrong)),
          iconSource: appIcons.icon_circle_cross_red,
          iconColor: alert.enabled(themed),
        };

  async function verifyEmail(): Promise<void> {
    if (!userId) return;
    const session = currentSession();
    const captchaToken = await getCaptchaToken().catch(() => undefined);
    // A token is good for one mail.
    setCaptchaToken();
    if (!captchaToken || session !== currentSession()) return;
    navigateToNavigator('Modal', 'VerifyEmail', {});
    await dispatchRequest({userId, captchaToken}).catch(error => {
      if (session === currentSession()) toast.open(describe(error));
    });
  }

  return {verifyEmail, isAskingForEmailVerification: isLoading, isEmailVerified};
}
