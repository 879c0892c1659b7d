/*
 * Offers a button that logs a test event through the Braze hook. The event data is built on each
 * press, so its timestamp is the time of that press.
 */
import {Platform} from 'react-native';
import {useBraze} from '#/analytics/messaging/BrazeProvider';
import {getSetting} from '#/core/config/settings';
import Button from '#/ui/buttons/Button';

export default function Braze() {
  const {logEvent} = useBraze();
  const log = () =>
    logEvent({
      eventName: 'custom_test_event',
      data: {timestamp: Date.now(), env: getSetting('__ZELVAN_ENV__'), os: Platform.OS},
    });
  return <Button onPress={log}>Log Custom Event</Button>;
}
