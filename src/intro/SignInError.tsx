/*
 * Offers a retry and a logout after a failed startup sign-in. The caller owns the retry and its
 * progress, while the logout is dispatched from here.
 */
import {useIntl} from 'react-intl';
import {logout} from '#/auth/tokens/actions';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import EmptyState from '#/ui/states/EmptyState';

interface Props {
  /**
   * Disables only the retry button. Logging out stays possible, so a retry that takes long doesn't
   * hold the player on this screen.
   */
  isRetrying: boolean;
  onRetry: () => void;
}

/** Shown if the server fails during the sign-in at startup. */
export function SignInError({isRetrying, onRetry}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  return (
    <EmptyState
      title={formatMessage(sharedMessages.somethingWentWrong)}
      description={formatMessage(sharedMessages.errorRetrievingUserDataTryAgainOrLogout)}
      primaryButton={{
        title: formatMessage(sharedMessages.retry),
        disabled: isRetrying,
        onPress: onRetry,
      }}
      secondaryButton={{
        title: formatMessage(sharedMessages.logout),
        onPress: () => dispatch(logout()),
      }}
    />
  );
}
