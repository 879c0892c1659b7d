import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import Panel from '#/ui/surfaces/Panel';
import {useVerifyEmail} from './useVerifyEmail';

/** Asks the player to verify their e-mail address. */
export function EmailVerificationPanel() {
  const {formatMessage} = useIntl();
  const {verifyEmail, isAskingForEmailVerification} = useVerifyEmail();
  return (
    <Panel
      compact
      title={formatMessage(sharedMessages.verifyYourEmailAddress)}
      subtitle={formatMessage(sharedMessages.verifyYourEmailAddressMessage)}
      buttonHolderStyle={{alignSelf: 'stretch'}}
      buttonComponent={
        <Button
          variant="filled"
          style={{alignSelf: 'stretch'}}
          isLoading={isAskingForEmailVerification}
          onPress={verifyEmail}
        >
          {formatMessage(sharedMessages.verifyEmail)}
        </Button>
      }
    />
  );
}
