import {useIntl} from 'react-intl';
import {selectCurrentUserId, selectEmailVerified} from '#/auth/currentUser/account';
import {useAwaitableDispatch} from '#/core/requests/createUseDispatchableRequestHook';
import {getErrorCode} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openModal} from '#/navigation/navigationService';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useToast} from '#/ui/feedback/useToast';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {appIcons} from '#/ui/media/appIcons';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {useAskForVerificationEmail} from './hooks';
import {useTurnstile} from './TurnstileProvider';

const MAIL_SENT_ALREADY = 'err_br0';

/**
 * Returns `verifyEmail`, which starts the verification of the player's email address: it shows a
 * captcha, requests an email with a code and opens the screen for entering the code. The hook in
 * `hooks.ts` has the same name, but sends the entered code.
 */
export function useVerifyEmail() {
  const {formatMessage} = useIntl();
  const toast = useToast();
  const {showServerError} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const isEmailVerified = useAppSelector(selectEmailVerified);
  const {getCaptchaToken, setCaptchaToken} = useTurnstile();
  const {dispatchRequest: requestEmail, isLoading} = useAwaitableDispatch(
    useAskForVerificationEmail(),
  );

  function showError(error: unknown): void {
    if (getErrorCode(error) !== MAIL_SENT_ALREADY) showServerError(error);
    else
      toast.open({
        title: formatMessage(sharedMessages.changeEmailError429),
        iconSource: appIcons.icon_info,
        iconColor: white.full(themeProps),
      });
  }

  async function verifyEmail(): Promise<void> {
    if (!userId) return;
    const session = getSessionNumber();
    const captchaToken = await getCaptchaToken().catch(() => undefined);
    // Remove the cached token, because each token works for only one email.
    setCaptchaToken();
    if (!captchaToken || session !== getSessionNumber()) return;
    openModal('Modal', 'VerifyEmail');
    await waitForSuccess(requestEmail({userId, captchaToken}), showError);
  }

  return {verifyEmail, isAskingForEmailVerification: isLoading, isEmailVerified};
}
