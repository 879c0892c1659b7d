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
import {useAccountInformationValidators} from './useAccountInformationValidators';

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
  const {email = currentEmail ?? '', confirmEmail} = addresses ?? {};
  const form = {
    // Keyboards add a space after a suggested address.
    email: email.trim(),
    confirmEmail: confirmEmail?.trim() ?? '',
    password: password ?? '',
  };
  const errors = validate(form);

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
        value={email}
        error={errors.email}
        onChangeText={text => setAddresses(previous => ({...previous, email: text}))}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmNewEmailAddress)}
        keyboardType="email-address"
        value={confirmEmail ?? ''}
        // Until the player edits this field and the next one, they show no error.
        error={confirmEmail === undefined ? undefined : errors.confirmEmail}
        onChangeText={text => setAddresses(previous => ({...previous, confirmEmail: text}))}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmPassword)}
        secureInput
        value={form.password}
        error={password === undefined ? undefined : errors.password}
        onChangeText={setPassword}
      />
      {error ? <FormError>{formatMessage(sharedMessages.changeEmailError)}</FormError> : null}
    </SettingsForm>
  );
}
