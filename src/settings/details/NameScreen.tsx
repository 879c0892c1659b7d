/*
 * Edits the first and last name in one form. The texts come from the store, pass through
 * useRequiredFields and are saved only where they differ.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserFirstname, selectCurrentUserLastname} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {RequiredField, SettingsForm} from '../shared/SettingsForm';
import {useSaveAccount} from '../shared/useSaveAccount';
import {useRequiredFields} from './useRequiredFields';

export function SettingsName() {
  const {formatMessage} = useIntl();
  const {save, isSaving} = useSaveAccount();
  // Both names are required, even if just one is edited. Changing "Lee" to "Ray" sends only the
  // last name, but an empty first name would still block saving.
  const {changes, canSave, getFieldProps} = useRequiredFields('settings name', {
    firstname: useAppSelector(selectCurrentUserFirstname),
    lastname: useAppSelector(selectCurrentUserLastname),
  });
  return (
    <SettingsForm canSave={canSave} isSaving={isSaving} onSave={() => save(changes)}>
      <RequiredField
        label={formatMessage(sharedMessages.nameOfPerson)}
        {...getFieldProps('firstname')}
      />
      <RequiredField
        label={formatMessage(sharedMessages.enterYourLastName)}
        {...getFieldProps('lastname')}
      />
    </SettingsForm>
  );
}
