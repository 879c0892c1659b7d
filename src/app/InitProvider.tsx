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
 * Starts the app at the first call. Later calls return the same app, because a phone can mount
 * several root views. Publishes the configuration before loading the app's modules, because REST
 * clients read their URLs when their modules load.
 *
 * This function is exported for React's Fast Refresh. If a file exports only components, Fast
 * Refresh reloads just this file after an edit, which would start a second app. With this export,
 * the whole page reloads instead.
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

/** Unmounts the app in the root view that currently shows it. */
let hideCurrentRoot = () => {};

/**
 * Whether this root view shows the app. Only the newest root view does, because two visible apps
 * would share one navigation container. A phone can mount a new root view before it unmounts the
 * old one.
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

/** The root view. If required settings are missing, it lists them instead of starting the app. */
export function InitProvider() {
  const isActiveRoot = useIsActiveRoot();
  const [missingSettings] = useState(() => findMissingSettings(buildSettings, device.platform));
  if (missingSettings.length) return <MissingSettings names={missingSettings} />;
  const {Root, services} = loadApp();
  return isActiveRoot && <Root {...services} />;
}
