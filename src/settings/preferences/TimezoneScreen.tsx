/*
 * Lists the time zones with translated labels and the stored one selected. The value, such as
 * '5.75', identifies the row and is what a tap saves, while the label is only for display.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserTimezone} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {TIMEZONES} from '../constants/timezones';
import {SettingsItemList} from '../shared/SettingsItemList';
import {useSaveAccount} from '../shared/useSaveAccount';

export function SettingsTimezone() {
  const {formatMessage} = useIntl();
  const storedTimezone = useAppSelector(selectCurrentUserTimezone);
  const {saveWithoutToast} = useSaveAccount();
  return (
    <SettingsItemList
      values={TIMEZONES.map(({value, label}) => ({id: value, value: formatMessage(label)}))}
      selected={storedTimezone}
      onValueChange={timezone => saveWithoutToast({timezone})}
    />
  );
}
