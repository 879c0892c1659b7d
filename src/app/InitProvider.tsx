import {startTransition, useEffect, useLayoutEffect, useState} from 'react';
import {Text, View} from 'react-native';
import {
  findMissingSettings,
  makeConfiguration,
  publishConfiguration,
} from '#/core/config/configuration';
import {buildSettings} from '#/platform/buildSettings';
import {device} from '#/platform/device';
import {splashScreen} from '#/platform/splashScreen';

let app: ReturnType<typeof import('./startApp').startApp> | undefined;

/**
 * Publishes the configuration, and only then loads the rest of the app: its clients read their
 * addresses when their modules load. Once for each script, in which a phone may mount several roots.
 * It is exported for the development server: a module of views alone would take in every edit below it,
 * and start a second app beside the first. With this one the page loads anew.
 */
export function loadApp() {
  if (!app) {
    publishConfiguration(makeConfiguration(buildSettings, __DEV__));
    const {startApp} = require('./startApp') as typeof import('./startApp');
    app = startApp();
  }
  return app;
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

/** Empties the root that shows the app. */
let hideCurrentRoot = () => {};

/**
 * Whether this root shows the app. A phone may mount the next one before it takes this one down, and
 * two would share one navigation: the old screens go first.
 */
function useIsActiveRoot(): boolean {
  const [isActive, setIsActive] = useState(!app);
  useLayoutEffect(() => {
    hideCurrentRoot();
    hideCurrentRoot = () => setIsActive(false);
    startTransition(() => setIsActive(true));
  }, []);
  return isActive;
}

/** The root view. A build that lacks a setting says which, and starts nothing. */
export function InitProvider() {
  const isActiveRoot = useIsActiveRoot();
  const [missingSettings] = useState(() => findMissingSettings(buildSettings, device.platform));
  if (missingSettings.length) return <MissingSettings names={missingSettings} />;
  const {Root, services} = loadApp();
  return isActiveRoot && <Root {...services} />;
}
