import {useIntl} from 'react-intl';
import {selectCurrentUserTimezone} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {TIMEZONES} from '../constants/timezones';
import {SettingsItemList} from '../shared/SettingsItemList';
import {useSaveAccount} from '../shared/useSaveAccount';

export function SettingsTimezone() {
  const {formatMessage} = useIntl();
  const stored = useAppSelector(selectCurrentUserTimezone);
  const {choose} = useSaveAccount();
  return (
    <SettingsItemList
      values={TIMEZONES.map(({value, label}) => ({id: value, value: formatMessage(label)}))}
      selected={stored}
      onValueChange={timezone => choose({timezone})}
    />
  );
}
