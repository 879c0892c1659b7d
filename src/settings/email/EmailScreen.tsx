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
  const current = useAppSelector(selectCurrentUserEmail);
  const {dispatchAndWait, isLoading, error, status, meta} = useUpdateUserEmail();
  const validate = useAccountInformationValidators();
  // A field is in here once it has been touched, and only then shows its error.
  const draft = useSavedDraft('settings email');
  const [typed, setTyped] = useState<Partial<EmailForm>>({email: current ?? '', ...draft});
  const form = {email: '', confirmEmail: '', password: '', ...typed};
  // The password is typed anew.
  const {password: _, ...addresses} = typed;
  const errors = validate(form);
  const bind = (name: keyof EmailForm) => ({
    value: form[name],
    error: name in typed ? errors[name] : undefined,
    onChangeText: (text: string) => setTyped(others => ({...others, [name]: text})),
  });

  // The account, fetched again after a failure, shows whether only the answer was lost.
  const isDoneAnyway = Boolean(error) && meta?.args.email === current;
  useEffect(() => {
    if (isDoneAnyway) dispatch(logout({isComingBack: true}));
  }, [isDoneAnyway, dispatch]);

  const save = () => {
    if (!userId) return;
    dispatchAndWait({userId, ...form}).then(
      () => dispatch(logout({isComingBack: true})),
      () => {}, // The form shows `error`.
    );
  };
  const isSaved = status === 'loaded' || isDoneAnyway;
  // The sign-out that follows a success takes a moment too.
  const isSaving = isLoading || isSaved;
  useSaveDraftOnInterruption(() =>
    isSaved || (addresses.email === current && !addresses.confirmEmail)
      ? undefined
      : saveDraft('settings email', addresses),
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
        {...bind('email')}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmNewEmailAddress)}
        keyboardType="email-address"
        {...bind('confirmEmail')}
      />
      <FormField
        label={formatMessage(sharedMessages.confirmPassword)}
        secureInput
        {...bind('password')}
      />
      {error ? <FormError>{formatMessage(sharedMessages.changeEmailError)}</FormError> : null}
    </SettingsForm>
  );
}
