import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {toggleNotifications} from '#/push/actions';
import {getCachedDeviceToken} from '#/push/pushService';
import {selectPushSwitch} from '#/push/switchSlice';
import {SettingsItemSwitch} from '../shared/SettingsItemSwitch';
import {SettingsPage, SettingsRows} from '../shared/SettingsPage';

export function SettingsNotifications() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const pushes = useAppSelector(selectPushSwitch);
  const [{isOn, isKnown}, setShown] = useState({isOn: false, isKnown: false});

  // The phone or the server may have refused: only a registered token says that pushes are on.
  useEffect(() => {
    if (pushes.wanted !== undefined) return;
    getCachedDeviceToken().then(
      token => setShown({isOn: Boolean(token), isKnown: true}),
      logger.error,
    );
  }, [pushes]);

  const flip = (wanted: boolean) => {
    setShown({isOn: wanted, isKnown: false});
    dispatch(toggleNotifications(wanted));
  };
  return (
    <SettingsPage>
      <SettingsRows>
        <SettingsItemSwitch
          message="pushNotifications"
          description={formatMessage(sharedMessages.enableNotifications)}
          value={isOn}
          disabled={!isKnown}
          onValueChange={flip}
        />
      </SettingsRows>
    </SettingsPage>
  );
}
