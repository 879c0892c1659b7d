/*
 * Logs the device token from `tryGetDeviceToken` together with the cached one on a press; if
 * either lookup rejects, no token entry is written and the failure becomes a warning.
 */
import logger from '#/core/log/logger';
import {getCachedDeviceToken, tryGetDeviceToken} from '#/push/pushService';
import Button from '#/ui/buttons/Button';

async function logDeviceTokens() {
  const real = await tryGetDeviceToken();
  const cached = await getCachedDeviceToken();
  logger.error('NOTIFICATIONS_TEST_LOG_DEVICE_TOKEN', {
    extra: [
      ['realDeviceToken', real],
      ['cachedDeviceToken', cached],
    ],
  });
}

export default function TestNotificationToken() {
  return <Button onPress={() => logDeviceTokens().catch(logger.warn)}>Log device token</Button>;
}
