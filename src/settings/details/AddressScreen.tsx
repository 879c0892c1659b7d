/*
 * Lets the player edit the address, city and postal code as one form, and leads to a separate
 * screen for the country. The text fields start from the store, and useRequiredFields tracks the
 * edits and decides whether they can be saved. The country isn't part of this form's changes, so
 * the save button doesn't send it.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {
  selectCurrentUserAddress,
  selectCurrentUserCity,
  selectCurrentUserCountry,
  selectCurrentUserPostalCode,
} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {getCountryTranslationKey} from '#/l10n/countryList';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Flag} from '#/ui/media/Flag';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import {LabeledField, RequiredField, SettingsForm} from '../shared/SettingsForm';
import {useSaveAccount} from '../shared/useSaveAccount';
import {useRequiredFields} from './useRequiredFields';

export function SettingsAddress() {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const navigation = useNavigation();
  // Read straight from the store, so the row shows a new country as soon as the account in the
  // store has it. Without a country, the row has no flag and shows the "notSet" message.
  const country = useAppSelector(selectCurrentUserCountry);
  const {save, isSaving} = useSaveAccount();
  // The keys are the names under which the texts are saved, so they must match the account's
  // fields. If only the city changes from "Oslo" to "Bergen", the form saves just the city, but
  // the address and postal code must still be filled in.
  const {changes, canSave, getFieldProps} = useRequiredFields('settings address', {
    address: useAppSelector(selectCurrentUserAddress),
    city: useAppSelector(selectCurrentUserCity),
    postal_code: useAppSelector(selectCurrentUserPostalCode),
  });
  return (
    <SettingsForm canSave={canSave} isSaving={isSaving} onSave={() => save(changes)}>
      <RequiredField label={formatMessage(sharedMessages.address)} {...getFieldProps('address')} />
      <RequiredField label={formatMessage(sharedMessages.city)} {...getFieldProps('city')} />
      <RequiredField
        label={formatMessage(sharedMessages.postalCode)}
        {...getFieldProps('postal_code')}
      />
      <LabeledField label={formatMessage(sharedMessages.country)}>
        <ListContent
          leftSlot={country ? <Flag country={country} /> : undefined}
          middleSlot={translate({id: country ? getCountryTranslationKey(country) : 'notSet'})}
          rightSlot={<RowArrow />}
          style={{marginHorizontal: -ROW_INSET}}
          onPress={() => navigation.navigate('SettingsCountry', {})}
        />
      </LabeledField>
    </SettingsForm>
  );
}
