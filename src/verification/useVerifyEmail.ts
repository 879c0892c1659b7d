import {useIntl} from 'react-intl';
import {selectCurrentUserId, selectEmailVerified} from '#/auth/currentUser/account';
import {useAwaitableDispatch} from '#/core/requests/createUseDispatchableRequestHook';
import {errorCode} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {currentSession} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openModal} from '#/navigation/navigationService';
import {attempt} from '#/ui/feedback/attempt';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {useToast} from '#/ui/feedback/useToast';
import {appIcons} from '#/ui/media/appIcons';
import {themed} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {useAskForVerificationEmail} from './hooks';
import {useTurnstile} from './TurnstileProvider';

const MAIL_SENT_ALREADY = 'err_br0';

/** The whole way to a verified address: the captcha, the mail, and the screen for its code. */
export function useVerifyEmail() {
  const {formatMessage} = useIntl();
  const toast = useToast();
  const {refused} = useOutcome();
  const userId = useAppSelector(selectCurrentUserId);
  const isEmailVerified = useAppSelector(selectEmailVerified);
  const {getCaptchaToken, setCaptchaToken} = useTurnstile();
  const {dispatchRequest, isLoading} = useAwaitableDispatch(useAskForVerificationEmail());

  function tellWhyNot(error: unknown): void {
    if (errorCode(error) !== MAIL_SENT_ALREADY) refused(error);
    else
      toast.open({
        title: formatMessage(sharedMessages.changeEmailError429),
        iconSource: appIcons.icon_info,
        iconColor: white.full(themed),
      });
  }

  async function verifyEmail(): Promise<void> {
    if (!userId) return;
    const session = currentSession();
    const captchaToken = await getCaptchaToken().catch(() => undefined);
    // A token is good for one mail.
    setCaptchaToken();
    if (!captchaToken || session !== currentSession()) return;
    openModal('Modal', 'VerifyEmail');
    await attempt(dispatchRequest({userId, captchaToken}), tellWhyNot);
  }

  return {verifyEmail, isAskingForEmailVerification: isLoading, isEmailVerified};
}
