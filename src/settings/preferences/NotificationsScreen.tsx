/*
 * Shows the switch for push notifications, and takes its final position from the stored device
 * token. A toggle shows the wanted position, locks the switch and dispatches the change. Once the
 * store has no pending value, the effect reads the token and unlocks the switch.
 */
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
  const pushSwitch = useAppSelector(selectPushSwitch);
  // "Off" is only a placeholder here, and the switch is locked until the first token has been
  // read.
  const [{isOn, isKnown}, setSwitchState] = useState({isOn: false, isKnown: false});

  // Check the result of each change, because the phone or the server might have refused it. Push
  // notifications are on if a device token is stored.
  useEffect(() => {
    // During a change, the old token would give the wrong position. The comparison is with
    // undefined because `false` is also a pending value.
    if (pushSwitch.pendingValue !== undefined) return;
    getCachedDeviceToken().then(
      token => setSwitchState({isOn: Boolean(token), isKnown: true}),
      logger.error,
    );
  }, [pushSwitch]);

  const handleToggle = (isEnabled: boolean) => {
    setSwitchState({isOn: isEnabled, isKnown: false});
    dispatch(toggleNotifications(isEnabled));
  };
  return (
    <SettingsPage>
      <SettingsRows>
        <SettingsItemSwitch
          message="pushNotifications"
          description={formatMessage(sharedMessages.enableNotifications)}
          value={isOn}
          disabled={!isKnown}
          onValueChange={handleToggle}
        />
      </SettingsRows>
    </SettingsPage>
  );
}
