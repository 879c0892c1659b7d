import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserEmail, selectCurrentUserId} from '#/auth/currentUser/account';
import {logout} from '#/auth/tokens/actions';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useDraft} from '#/navigation/useDraft';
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
  const [addresses, setAddresses, finishDraft] = useDraft('settings email', {keepOnBack: false});
  // The draft is saved to disk, so it must not contain the password.
  const [password, setPassword] = useState<string>();
  const editedFields: Partial<EmailForm> = {...addresses, password};
  const form = {
    email: editedFields.email ?? currentEmail ?? '',
    confirmEmail: editedFields.confirmEmail ?? '',
    password: password ?? '',
  };
  const errors = validate(form);
  const getFieldProps = (name: keyof EmailForm) => ({
    value: form[name],
    // Until the player edits the other fields, they show no error.
    error: name === 'email' || editedFields[name] !== undefined ? errors[name] : undefined,
  });

  function finish() {
    finishDraft();
    dispatch(logout({shouldKeepUserContent: true}));
  }
  // If the request failed but the account has the new address, only the response was lost.
  const isSavedDespiteError = Boolean(error) && meta?.args.email === currentEmail;
  const finishAfterError = useEffectEvent(finish);
  useEffect(() => {
    if (isSavedDespiteError) finishAfterError();
  }, [isSavedDespiteError]);

  const save = () => {
    if (!userId) return;
    dispatchAndWait({userId, ...form}).then(
      finish,
      () => {}, // The form shows `error`.
    );
  };
  // Keep showing progress after a success, until the player is signed out.
  const isSaving = isLoading || status === 'loaded' || isSavedDespiteError;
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
        onChangeText={email => setAddresses(previous => ({...previous, email}))}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmNewEmailAddress)}
        keyboardType="email-address"
        {...getFieldProps('confirmEmail')}
        onChangeText={confirmEmail => setAddresses(previous => ({...previous, confirmEmail}))}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmPassword)}
        secureInput
        {...getFieldProps('password')}
        onChangeText={setPassword}
      />
      {error ? <FormError>{formatMessage(sharedMessages.changeEmailError)}</FormError> : null}
    </SettingsForm>
  );
}
