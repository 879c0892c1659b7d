/*
 * Shows a panel whose button starts the email verification. The panel keeps no state of its own:
 * `useVerifyEmail` supplies both the action and the progress.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import Panel from '#/ui/surfaces/Panel';
import {useVerifyEmail} from './useVerifyEmail';

/** Asks the player to verify their email address. */
export function EmailVerificationPanel() {
  const {formatMessage} = useIntl();
  // The flag shows the button as loading while the verification is being requested.
  const {verifyEmail, isAskingForEmailVerification} = useVerifyEmail();
  return (
    <Panel
      compact
      title={formatMessage(sharedMessages.verifyYourEmailAddress)}
      subtitle={formatMessage(sharedMessages.verifyYourEmailAddressMessage)}
      buttonHolderStyle={{alignSelf: 'stretch'}}
      buttonComponent={
        <WideButton isLoading={isAskingForEmailVerification} onPress={verifyEmail}>
          {formatMessage(sharedMessages.verifyEmail)}
        </WideButton>
      }
    />
  );
}
