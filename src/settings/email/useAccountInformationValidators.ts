import {useIntl} from 'react-intl';
import {selectCurrentUserEmail} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';

export interface EmailForm {
  email: string;
  confirmEmail: string;
  password: string;
}

/**
 * Returns a function that finds the errors in the form. It doesn't check the format of the email
 * address, because the server does that.
 */
export function useAccountInformationValidators() {
  const {formatMessage} = useIntl();
  const currentEmail = useAppSelector(selectCurrentUserEmail);
  return (form: EmailForm): Partial<EmailForm> => {
    const errors: Partial<EmailForm> = {};
    if (form.email === currentEmail) errors.email = formatMessage(sharedMessages.emailInUse);
    if (form.confirmEmail !== form.email)
      errors.confirmEmail = formatMessage(sharedMessages.emailsDoNotMatch);
    for (const name of ['email', 'confirmEmail', 'password'] as const) {
      if (!form[name]) errors[name] = formatMessage(sharedMessages.fieldRequired);
    }
    return errors;
  };
}
