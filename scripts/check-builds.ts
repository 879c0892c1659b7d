// Builds the app's JavaScript for iOS and Android, generates both native projects, and checks that
// the results contain what the app relies on. All of this is written to a copy of this project.
import {execFileSync} from 'node:child_process';
import {
  cpSync,
  existsSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {APP_VERSIONS} from '../sandbox/services/website';
import {runExpo} from './exportApp';

const projectCopy = mkdtempSync(join(tmpdir(), 'zelvan-build-'));
// Copy only the English texts. Otherwise, the release builds below would fail while a translation is
// missing.
const projectFiles = [
  ...['app.config.ts', '.env.example', 'package.json', 'babel.config.js', 'metro.config.js'],
  ...['tsconfig.json', 'index.ts', 'src', 'public', 'catalogs/en.json'],
];
for (const name of projectFiles) cpSync(name, join(projectCopy, name), {recursive: true});
symlinkSync(join(process.cwd(), 'node_modules'), join(projectCopy, 'node_modules'));

/** These sites need https, because phones open only secure links in an app. */
const LINK_HOSTS = {
  _ZELVAN_DOMAIN_: 'https://zelvan.example',
  __DYNAMIC_LINK_DOMAIN__: 'https://go.zelvan.example',
};

/** The settings of a release build. The values look like those of a real platform. */
const RELEASE_SETTINGS = {
  __ZELVAN_ENV__: 'prod',
  __ANDROID_PACKAGE__: 'com.zelvan.mobile',
  __IOS_BUNDLE_ID__: 'com.zelvan.iphone',
  __OAUTH_URL__: 'https://accounts.zelvan.example',
  __OAUTH_IOS_CLIENT_ID__: '5d0c7f3e-9a41-4b57-8c1e-2f6b90d7a3e8',
  __OAUTH_IOS_REDIRECT_URL__: 'com.zelvan.mobile://',
  __OAUTH_ANDROID_CLIENT_ID__: 'b81f4a26-03dc-4e9b-a7f5-6c2d18e0953b',
  __OAUTH_ANDROID_REDIRECT_URL__: 'zelvan-login://oauth',
  ...LINK_HOSTS,
};

/** All permissions of the Android app, each with the module of `src/platform` that needs it. */
const ANDROID_PERMISSIONS = [
  'INTERNET',
  'ACCESS_NETWORK_STATE', // connectivity
  'POST_NOTIFICATIONS', // pushNotifications
  'VIBRATE', // haptics, vibration
  'MODIFY_AUDIO_SETTINGS', // sound
  'CAMERA', // picturePicker
  'READ_EXTERNAL_STORAGE', // picturePicker, on older phones
  'WRITE_EXTERNAL_STORAGE', // picturePicker, on older phones
];
const IOS_USAGE_TEXTS = [
  'NSCameraUsageDescription', // picturePicker
  'NSPhotoLibraryUsageDescription', // picturePicker
  'NSPhotoLibraryAddUsageDescription', // shareView
  'NSLocationWhenInUseUsageDescription', // customerMessaging
];

/**
 * Returns the permissions that an Android build requests: those of the app and of its packages,
 * except for permissions that the app's manifest removes.
 */
function getMergedPermissions(ownManifest: string): string[] {
  const packages = Object.keys(JSON.parse(readFileSync('package-lock.json', 'utf8')).packages);
  const manifests = [...packages, ...readdirSync('modules').map(name => join('modules', name))]
    .map(folder => join(folder, 'android/src/main/AndroidManifest.xml'))
    .filter(existsSync)
    .map(file => readFileSync(file, 'utf8'));
  const tags = [ownManifest, ...manifests].join().match(/<uses-permission[^>]+>/g) ?? [];
  const getPermissionName = (tag: string) =>
    /android:name="(?:android\.permission\.)?(.+?)"/.exec(tag)?.[1];
  const removed = tags.filter(tag => tag.includes('tools:node="remove"')).map(getPermissionName);
  return tags.flatMap(tag => getPermissionName(tag) ?? []).filter(name => !removed.includes(name));
}

const failures: string[] = [];
function check(description: string, hasPassed: boolean) {
  console.log(`${hasPassed ? '  ok' : 'FAIL'}  ${description}`);
  if (!hasPassed) failures.push(description);
}

function checkSameNames(description: string, found: string[], expected: string[]) {
  const faults = [
    ...expected.filter(name => !found.includes(name)).map(name => `lacks ${name}`),
    ...found.filter(name => !expected.includes(name)).map(name => `also has ${name}`),
  ];
  check([description, ...faults].join('; '), faults.length === 0);
}

/** Returns the error message of an Expo command, or an empty string if the command succeeds. */
function getExpoError(...args: Parameters<typeof runExpo>): string {
  try {
    runExpo(...args);
    return '';
  } catch (error) {
    return String(error);
  }
}

try {
  const bundles = join(projectCopy, 'bundles');
  const platforms = ['--platform', 'ios', '--platform', 'android'];
  runExpo(['export', ...platforms, '--no-minify', '--output-dir', bundles]);
  const BROWSER_SCRIPTS_GLOBAL = 'zelvanRemoteControl';
  check(
    'the interface for browser tests still has the name that the bundles must lack',
    readFileSync('src/platform/browserScripts.web.ts', 'utf8').includes(BROWSER_SCRIPTS_GLOBAL),
  );
  for (const target of ['ios', 'android']) {
    const folder = join(bundles, '_expo/static/js', target);
    const script = readdirSync(folder)
      .filter(name => name.endsWith('.hbc'))
      .map(name => readFileSync(join(folder, name), 'latin1'))
      .join();
    check(
      `the ${target} bundle lacks the interface for browser tests`,
      !!script && !script.includes(BROWSER_SCRIPTS_GLOBAL),
    );
  }

  const readEntitlements = () =>
    readFileSync(join(projectCopy, 'ios/ZELVAN/ZELVAN.entitlements'), 'utf8');
  runExpo(['prebuild', '--no-install', '--platform', 'ios'], {}, projectCopy);
  check(
    'iOS needs no certificate for a simulator',
    !readEntitlements().includes('associated-domains'),
  );
  rmSync(join(projectCopy, 'ios'), {recursive: true});

  runExpo(['prebuild', '--no-install'], RELEASE_SETTINGS, projectCopy);
  const manifest = readFileSync(
    join(projectCopy, 'android/app/src/main/AndroidManifest.xml'),
    'utf8',
  );
  const plist = readFileSync(join(projectCopy, 'ios/ZELVAN/Info.plist'), 'utf8');
  const gradle = readFileSync(join(projectCopy, 'android/app/build.gradle'), 'utf8');
  const project = readFileSync(join(projectCopy, 'ios/ZELVAN.xcodeproj/project.pbxproj'), 'utf8');
  const [, version = ''] = /versionName "(.+)"/.exec(gradle) ?? [];
  const isLetIn = version.localeCompare(APP_VERSIONS.minimumVersion, 'en', {numeric: true}) > 0;
  check(`the platform supports the app's version ${version}`, isLetIn);
  check('iOS has the same version', plist.includes(`<string>${version}</string>`));
  check(
    'Android has the configured package name',
    gradle.includes(`applicationId '${RELEASE_SETTINGS.__ANDROID_PACKAGE__}'`),
  );
  check(
    'iOS has the configured bundle id',
    project.includes(`IDENTIFIER = "${RELEASE_SETTINGS.__IOS_BUNDLE_ID__}"`),
  );
  for (const scheme of ['zelvan', 'com.zelvan', 'com.zelvan.mobile', 'zelvan-login']) {
    check(
      `Android opens links that begin with ${scheme}:`,
      manifest.includes(`<data android:scheme="${scheme}"/>`),
    );
    check(
      `iOS opens links that begin with ${scheme}:`,
      plist.includes(`<string>${scheme}</string>`),
    );
  }
  const leftovers = {
    __OAUTH_IOS_CLIENT_ID__: 'zelvan-ios',
    __OAUTH_ANDROID_CLIENT_ID__: 'zelvan-android',
  };
  const refusal = getExpoError(['config'], {...RELEASE_SETTINGS, ...leftovers});
  for (const name of Object.keys(leftovers)) {
    check(`a release build rejects the sandbox's ${name}`, refusal.includes(name));
  }
  const germanCatalog = join(projectCopy, 'catalogs/de.json');
  writeFileSync(germanCatalog, '{}');
  check(
    'a release build names missing translations',
    getExpoError(['config'], RELEASE_SETTINGS, projectCopy).includes(
      'de.json lacks packages.intl.',
    ),
  );
  rmSync(germanCatalog);
  const appDelegate = readFileSync(join(projectCopy, 'ios/ZELVAN/AppDelegate.swift'), 'utf8');
  check(
    'iOS runs the app in a scene',
    plist.includes('<string>EXExpoAppSceneDelegate</string>') &&
      appDelegate.includes('ExpoReactNativeFactoryProvider'),
  );
  const entitlements = readEntitlements();
  for (const host of Object.values(LINK_HOSTS).map(url => new URL(url).host)) {
    check(`Android opens links to ${host}`, manifest.includes(`android:host="${host}"`));
    check(`iOS opens links to ${host}`, entitlements.includes(`applinks:${host}`));
  }
  check('iOS can receive push notifications', entitlements.includes('aps-environment'));
  check(
    'iOS contains the fonts',
    plist.includes('Play_400Regular.ttf') && plist.includes('Play_700Bold.ttf'),
  );
  const androidFont = join(projectCopy, 'android/app/src/main/res/font/xml_play.xml');
  check('Android contains the fonts', existsSync(androidFont));
  const braze = readFileSync(
    join(projectCopy, 'android/app/src/main/res/values/braze.xml'),
    'utf8',
  );
  check(
    'Android forwards push notifications to Expo',
    braze.includes('.ExpoFirebaseMessagingService<'),
  );
  check(
    'Android opens the links of campaign notifications',
    braze.includes('push_deep_links_automatically">true'),
  );
  check(
    'Android supports memory pages of 16 KB',
    /^dependencies \{[^}]+datastore-preferences:1\.2\.1'/m.test(gradle),
  );
  const icon = '@drawable/notification_icon';
  check(
    'Android uses the same icon for all notifications',
    braze.includes(icon) && manifest.includes(icon),
  );
  checkSameNames(
    'Android requests the expected permissions',
    getMergedPermissions(manifest),
    ANDROID_PERMISSIONS,
  );
  check(
    'Android supports phones without a camera',
    manifest.includes('hardware.camera" android:required="false"'),
  );
  checkSameNames(
    'iOS explains its permission requests',
    plist.match(/\w+UsageDescription/g) ?? [],
    IOS_USAGE_TEXTS,
  );
  // The prebuilt framework of `expo-image` has no privacy manifest and no signature, so Apple would
  // reject the app.
  const linking = ['node_modules/.bin/expo-modules-autolinking', 'resolve', '--json'];
  const linked = execFileSync(process.execPath, linking, {cwd: projectCopy, encoding: 'utf8'});
  check('iOS builds expo-image from source', linked.includes('"buildFromSource":["expo-image"]'));
  const replacedMethods = [
    [
      'truncated-text/ios/TruncatedText.m',
      'ReactCommon/react/renderer/textlayoutmanager/platform/ios/react/renderer/textlayoutmanager/RCTTextLayoutManager.mm',
      /^- \(void\)processTruncated[^{]+/m,
    ],
    [
      'typed-text/ios/TypedText.m',
      'React/Fabric/Mounting/ComponentViews/TextInput/RCTTextInputComponentView.mm',
      /^- \(BOOL\)_textOf[^{]+/m,
    ],
  ] as const;
  for (const [moduleFile, reactNativeFile, methodPattern] of replacedMethods) {
    const source = readFileSync(join('node_modules/react-native', reactNativeFile), 'utf8');
    const [method] = methodPattern.exec(source) ?? [];
    // Objective-C names a method by the labels of its arguments, such as `textContainer:`.
    const selector = method?.match(/\w+:/g)?.join('');
    check(
      `React Native for iOS still has the method that \`modules/${moduleFile}\` replaces`,
      !!selector && readFileSync(join('modules', moduleFile), 'utf8').includes(`"${selector}"`),
    );
  }
  check('iOS has no background modes', !plist.includes('UIBackgroundModes'));
  check(
    'iOS starts in portrait orientation',
    plist.includes('<string>UIInterfaceOrientationMaskPortrait</string>'),
  );
  check(
    'iOS translates system texts in the app',
    plist.includes('CFBundleAllowMixedLocalizations'),
  );
  check(
    'iOS supports landscape orientation',
    plist.includes('<string>UIInterfaceOrientationLandscapeLeft</string>'),
  );
  check(
    "Android doesn't copy the app's data into cloud backups",
    manifest.includes('android:allowBackup="false"'),
  );
  check('Android supports right-to-left layouts', manifest.includes('android:supportsRtl="true"'));
  check(
    'iOS declares that the app needs no encryption permit',
    /ITSAppUsesNonExemptEncryption<\/key>\s*<false\/>/.test(plist),
  );

  const styles = readFileSync(
    join(projectCopy, 'android/app/src/main/res/values/styles.xml'),
    'utf8',
  );
  const [, appTheme = ''] = /<style name="AppTheme"(.*?)<\/style>/s.exec(styles) ?? [];
  check(
    'Android has a transparent navigation bar',
    /NavigationBarContrast".*>false</.test(appTheme),
  );
  check(
    "Android doesn't change the app's colors in dark mode",
    /forceDarkAllowed".*>false</.test(appTheme),
  );
  check(
    'Android and React Native break lines at the same places',
    /useBoundsForWidth".*>false</.test(appTheme),
  );
  const sources = join(projectCopy, 'android/app/src/main/java/com/zelvan/mobile');
  const application = readFileSync(join(sources, 'MainApplication.kt'), 'utf8');
  check(
    'Android detects dead connections',
    /pingInterval\(10, TimeUnit\.SECONDS\).*loadReactNative\(this\)/s.test(application),
  );
  check(
    'Android sends token requests without pings',
    /"\/oauth\/token".*pingInterval\(0, .*newCall\(request\).*loadReactNative/s.test(application),
  );
  const activityFile = join(sources, 'MainActivity.kt');
  const activity = readFileSync(activityFile, 'utf8');
  check(
    'Android ignores an old notification tap',
    /intent = Intent\(Intent\.ACTION_MAIN\).*super\.onCreate\(null\)/s.test(activity),
  );
  check(
    'Android keeps a new notification tap',
    /setIntent\(intent\).*Listener\(\)\.onNewIntent.*super\.onNewIntent/s.test(activity),
  );
  writeFileSync(activityFile, activity.replace(/.*@generated begin zelvan.*|^class /gm, '// '));
  const changed = ['prebuild', '--no-install', '--no-clean', '--platform', 'android'];
  check(
    'the build fails if the Android template has changed',
    getExpoError(changed, RELEASE_SETTINGS, projectCopy).includes('^class MainActivity'),
  );
} finally {
  rmSync(projectCopy, {recursive: true, force: true});
}
process.exit(failures.length ? 1 : 0);
