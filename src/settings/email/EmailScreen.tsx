import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserEmail, selectCurrentUserId} from '#/auth/currentUser/account';
import {logout} from '#/auth/tokens/actions';
import {saveDraft} from '#/core/memory/drafts';
import {useSavedDraft} from '#/core/memory/useSavedDraft';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';
import Heading from '#/ui/text/Heading';
import {Subtitle} from '#/ui/text/TextBlock';
import {useUpdateUserEmail} from '#/users/data/user/hooks';
import {FormError, FormField, SettingsForm} from '../shared/SettingsForm';
import {type EmailForm, useAccountInformationValidators} from './useAccountInformationValidators';

export function SettingsEmail() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const currentEmail = useAppSelector(selectCurrentUserEmail);
  const {dispatchAndWait, isLoading, error, status, meta} = useUpdateUserEmail();
  const validate = useAccountInformationValidators();
  const draft = useSavedDraft('settings email');
  const [editedFields, setEditedFields] = useState<Partial<EmailForm>>(draft ?? {});
  const form = {email: currentEmail ?? '', confirmEmail: '', password: '', ...editedFields};
  // The draft is saved to disk, so it must not contain the password.
  const {password: _, ...addresses} = editedFields;
  const errors = validate(form);
  const getFieldProps = (name: keyof EmailForm) => ({
    value: form[name],
    // Until the player edits the other fields, they show no error.
    error: name === 'email' || name in editedFields ? errors[name] : undefined,
    onChangeText: (text: string) => setEditedFields(previous => ({...previous, [name]: text})),
  });

  // If the request failed but the account has the new address, only the response was lost.
  const isSavedDespiteError = Boolean(error) && meta?.args.email === currentEmail;
  useEffect(() => {
    if (isSavedDespiteError) dispatch(logout({shouldKeepUserContent: true}));
  }, [isSavedDespiteError, dispatch]);

  const save = () => {
    if (!userId) return;
    dispatchAndWait({userId, ...form}).then(
      () => dispatch(logout({shouldKeepUserContent: true})),
      () => {}, // The form shows `error`.
    );
  };
  const isSaved = status === 'loaded' || isSavedDespiteError;
  // Keep showing progress after a success, until the player is signed out.
  const isSaving = isLoading || isSaved;
  useSaveDraftOnInterruption(
    () =>
      isSaved || (form.email === currentEmail && !form.confirmEmail)
        ? undefined
        : saveDraft('settings email', addresses),
    {keepOnBack: false},
  );
  return (
    <SettingsForm canSave={!Object.keys(errors).length} isSaving={isSaving} onSave={save}>
      <View>
        <Heading size={6}>{formatMessage(sharedMessages.email)}</Heading>
        <Subtitle>{formatMessage(sharedMessages.loginAfterChangingEmail)}</Subtitle>
      </View>
      <FormField
        label={formatMessage(sharedMessages.newEmailAddress)}
        keyboardType="email-address"
        {...getFieldProps('email')}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmNewEmailAddress)}
        keyboardType="email-address"
        {...getFieldProps('confirmEmail')}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmPassword)}
        secureInput
        {...getFieldProps('password')}
      />
      {error ? <FormError>{formatMessage(sharedMessages.changeEmailError)}</FormError> : null}
    </SettingsForm>
  );
}
