import {useState} from 'react';
import logger from '#/core/log/logger';
import {GetAppsModule} from '#/platform/nativeModules';
import Button from '#/ui/buttons/Button';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

const TITLE = 'Driftline';
/**
 * This package must also be listed in the Android manifest of `modules/get-apps`. Otherwise Android
 * reports that the app isn't installed.
 */
const PACKAGE = 'com.zelvan.driftline';

export default function GetApps() {
  const [isInstalled, setIsInstalled] = useState(false);
  const check = () => GetAppsModule?.hasApp(PACKAGE).then(setIsInstalled, logger.warn);
  const resultText = `${isInstalled ? 'has' : 'does not have'} ${TITLE.toLowerCase()}`;
  return (
    <Section caption="Installed apps">
      <Button variant="filled" disabled={!GetAppsModule} onPress={check}>{`Check ${TITLE}`}</Button>
      <Text>{GetAppsModule ? resultText : 'not available'}</Text>
    </Section>
  );
}
