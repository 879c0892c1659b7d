import {useEffect, useState} from 'react';
import {Text, View} from 'react-native';
import {
  makeConfiguration,
  missingSettings,
  publishConfiguration,
} from '#/core/config/configuration';
import {buildSettings} from '#/platform/buildSettings';
import {device} from '#/platform/device';
import {splashScreen} from '#/platform/splashScreen';

/**
 * Publishes the configuration, and only then loads the rest of the app: its clients read their
 * addresses when their modules load.
 */
function loadApp() {
  publishConfiguration(makeConfiguration(buildSettings, __DEV__));
  const {startUp} = require('./startUp') as typeof import('./startUp');
  return startUp();
}

function MissingSettings({names}: {names: string[]}) {
  useEffect(splashScreen.hide, []);
  return (
    <View style={{flex: 1, justifyContent: 'center', padding: 24, backgroundColor: '#121212'}}>
      <Text style={{color: 'white', fontSize: 16}}>
        This build lacks settings that it can't do without: {names.join(', ')}
      </Text>
    </View>
  );
}

/** The root view. A build that lacks a setting says which, and starts nothing. */
export function InitProvider() {
  const [missing] = useState(() => missingSettings(buildSettings, device.platform));
  const [app] = useState(() => (missing.length === 0 ? loadApp() : undefined));
  return app ? <app.Root {...app.services} /> : <MissingSettings names={missing} />;
}
