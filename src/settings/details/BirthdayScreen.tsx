/*
 * Edits the date of birth with number fields for the day and year and a dropdown for the month.
 * Edits pass through useRequiredFields, and the combined values are then checked as a real date
 * that isn't in the future. Saving needs both checks to succeed, and it sends the three parts
 * together, even if only one has changed.
 */
import {DateTime} from 'luxon';
import {useIntl} from 'react-intl';
import {selectBirthDate} from '#/auth/currentUser/account';
import {useNow} from '#/core/hooks/useNow';
import {useAppSelector} from '#/core/store/hooks';
import {toLatinDigits} from '#/core/toLatinDigits';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import SelectDropdown from '#/ui/controls/SelectDropdown';
import {MONTHS} from '../constants/months';
import {LabeledField, RequiredField, SettingsForm} from '../shared/SettingsForm';
import {useSaveAccount} from '../shared/useSaveAccount';
import {findInvalidDateField} from './findInvalidDateField';
import {useRequiredFields} from './useRequiredFields';

export function SettingsBirthday() {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const storedBirthDate = useAppSelector(selectBirthDate);
  const {save, isSaving} = useSaveAccount();
  // This uses the full values instead of the changes, because the parts are only valid together. A
  // missing month stays undefined here and becomes an empty string in the values.
  const {values, canSave, getFieldProps} = useRequiredFields('settings birthday', {
    date: storedBirthDate?.date,
    // The account can contain "03" for March, but the dropdown's values have no leading zeros.
    month: storedBirthDate?.month && String(Number(storedBirthDate.month)),
    year: storedBirthDate?.year,
  });
  const today = DateTime.fromMillis(useNow());
  // Wait for a month before checking the date. An empty month would count as month 0, and the day
  // would be blamed for it. With a month, April 31 marks the day as invalid, and the year 1899
  // marks the year.
  const invalidField = values.month ? findInvalidDateField(values, today) : undefined;
  const getNumberFieldProps = (name: 'date' | 'year') => ({
    ...getFieldProps(name),
    // This must come after the spread, because it replaces the handler from there. Digits of other
    // scripts are converted first, since the date check accepts only 0 to 9.
    onChangeText: (text: string) => getFieldProps(name).onChangeText(toLatinDigits(text)),
    keyboardType: 'number-pad' as const,
    error: invalidField === name ? formatMessage(sharedMessages.invalidDate) : undefined,
  });
  return (
    <SettingsForm
      canSave={canSave && !invalidField}
      isSaving={isSaving}
      onSave={() => save({birthdate: values})}
    >
      <RequiredField label={formatMessage(sharedMessages.day)} {...getNumberFieldProps('date')} />
      <LabeledField
        label={formatMessage(sharedMessages.month)}
        error={values.month ? undefined : formatMessage(sharedMessages.fieldRequired)}
        style={{zIndex: 1}}
      >
        <SelectDropdown
          accessibilityLabel={formatMessage(sharedMessages.month)}
          value={values.month}
          setValue={getFieldProps('month').onChangeText}
          items={MONTHS.LIST.map(({number}) => ({
            value: number,
            label: translate({id: `month${number}`}),
          }))}
        />
      </LabeledField>
      <RequiredField label={formatMessage(sharedMessages.year)} {...getNumberFieldProps('year')} />
    </SettingsForm>
  );
}
