import {DateTime} from 'luxon';
import {useIntl} from 'react-intl';
import {selectBirthDate} from '#/auth/currentUser/account';
import {useNow} from '#/core/hooks/useNow';
import {toLatinDigits} from '#/core/latinDigits';
import {useAppSelector} from '#/core/store/hooks';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import SelectDropdown from '#/ui/controls/SelectDropdown';
import {MONTHS} from '../constants/months';
import {Labelled, RequiredField, SettingsForm} from '../shared/SettingsForm';
import {useSaveAccount} from '../shared/useSaveAccount';
import {findImpossiblePart} from './birthDate';
import {useRequiredFields} from './useRequiredFields';

export function SettingsBirthday() {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const stored = useAppSelector(selectBirthDate);
  const {save, isSaving} = useSaveAccount();
  const {values, canSave, bind} = useRequiredFields('settings birthday', {
    date: stored?.date,
    // "03" is March too.
    month: stored?.month && String(Number(stored.month)),
    year: stored?.year,
  });
  const today = DateTime.fromMillis(useNow());
  const impossible = values.month ? findImpossiblePart(values, today) : undefined;
  const numberField = (name: 'date' | 'year') => ({
    ...bind(name),
    onChangeText: (text: string) => bind(name).onChangeText(toLatinDigits(text)),
    keyboardType: 'number-pad' as const,
    error: impossible === name ? formatMessage(sharedMessages.invalidDate) : undefined,
  });
  return (
    <SettingsForm
      canSave={canSave && !impossible}
      isSaving={isSaving}
      onSave={() => save({birthdate: values})}
    >
      <RequiredField label={formatMessage(sharedMessages.day)} {...numberField('date')} />
      <Labelled
        label={formatMessage(sharedMessages.month)}
        error={values.month ? undefined : formatMessage(sharedMessages.fieldRequired)}
        style={{zIndex: 1}}
      >
        <SelectDropdown
          accessibilityLabel={formatMessage(sharedMessages.month)}
          value={values.month}
          setValue={bind('month').onChangeText}
          items={MONTHS.LIST.map(({number}) => ({
            value: number,
            label: translate({id: `month${number}`}),
          }))}
        />
      </Labelled>
      <RequiredField label={formatMessage(sharedMessages.year)} {...numberField('year')} />
    </SettingsForm>
  );
}
