import {existsSync, readdirSync, readFileSync} from 'node:fs';
import {join} from 'node:path';
import {parseEnv} from 'node:util';
import type {ExpoConfig} from 'expo/config';
import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withAndroidStyles,
  withAppBuildGradle,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';
import {version} from './src/platform/version.json';

/**
 * The secrets of the password sign-in. Only automated tests use that sign-in, so other builds must
 * not contain these settings.
 */
const PASSWORD_SIGN_IN_SETTINGS = [
  ...['__OAUTH_CLIENT_ID__', '__OAUTH_CLIENT_SECRET__'],
  ...['__TEST_EMAIL__', '__TEST_PASSWORD__'],
];

/**
 * The app's IDs in Google Play and the App Store. With a new ID, a release would be a separate app
 * instead of an update.
 */
const STORE_IDS = ['__ANDROID_PACKAGE__', '__IOS_BUNDLE_ID__'];

type Settings = Record<string, string | undefined>;

function readSettings(name: string): Settings {
  const file = join(__dirname, name);
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {};
}

/** Throws an error that lists every setting that is unsafe in production, such as sandbox URLs. */
function assertSafeForProduction(allSettings: Settings, sandbox: Settings): void {
  const problems = Object.entries(allSettings).flatMap(([name, value = '']) => {
    if (!value && STORE_IDS.includes(name)) return `${name} is missing`;
    if (value && value === sandbox[name] && !/^(true|false)$/.test(value)) {
      return `${name} still has the sandbox's value`;
    }
    if (/^(http|ws):/i.test(value)) return `${name} must use https: or wss:`;
    if (name === '__IS_TEST_ENV__' && value === 'true') {
      return `${name} would add a test account and its password`;
    }
    return [];
  });
  if (problems.length)
    throw new Error(['These settings are invalid in a "prod" build:', ...problems].join('\n  '));
}

/** Throws an error that lists all missing translations. The app would show these texts in English. */
function assertFullyTranslated(): void {
  const folder = join(__dirname, 'catalogs');
  const readCatalog = (file: string): Record<string, string> =>
    JSON.parse(readFileSync(join(folder, file), 'utf8'));
  const ids = Object.keys(readCatalog('en.json'));
  const files = readdirSync(folder).filter(file => file.endsWith('.json'));
  const problems = files.flatMap(file => {
    const catalog = readCatalog(file);
    const missingIds = ids.filter(id => !catalog[id]);
    return missingIds.length ? `${file} lacks ${missingIds.join(', ')}` : [];
  });
  if (problems.length)
    throw new Error(['A "prod" build needs all translations:', ...problems].join('\n  '));
}

/**
 * Returns the settings of this build, from the environment or `.env`. Missing settings default to
 * the sandbox's values. Production builds get no defaults, so that a missing setting is noticed
 * when the app starts.
 *
 * `__ZELVAN_ENV__` itself has no default. Otherwise a release without `.env` would call localhost.
 */
function getBuildSettings(): Settings {
  const {SANDBOX_HOST: _, ...sandbox} = readSettings('.env.example');
  // Read `.env` here if Expo hasn't loaded it yet, as in `expo export`.
  const isEnvFileLoaded = process.env.__ZELVAN_ENV__ !== undefined;
  const variables: Settings = {...(!isEnvFileLoaded && readSettings('.env')), ...process.env};
  const environment = variables.__ZELVAN_ENV__ ?? '';
  if (!['stage', 'prod'].includes(environment)) {
    throw new Error(
      `__ZELVAN_ENV__ is "${environment}"; it must be "stage" or "prod" (see .env.example)`,
    );
  }
  const isProduction = environment === 'prod';
  const isForTests = variables.__IS_TEST_ENV__ === 'true';
  const names = Object.keys(sandbox).filter(
    name => isForTests || !PASSWORD_SIGN_IN_SETTINGS.includes(name),
  );
  const sandboxAddress = `//${variables.SANDBOX_HOST || 'localhost'}:4600`;
  const getSetting = (name: string) => {
    if (isProduction) return variables[name];
    const value = variables[name] ?? sandbox[name];
    return value?.replace('//localhost:4600', sandboxAddress);
  };
  const buildSettings = Object.fromEntries(
    names.map(name => [name, getSetting(name)?.replaceAll('"', '').trim()]),
  );
  if (isProduction) assertSafeForProduction(buildSettings, sandbox);
  return buildSettings;
}

const fontFolder = 'node_modules/@expo-google-fonts/play';
const regularFont = `${fontFolder}/400Regular/Play_400Regular.ttf`;
const boldFont = `${fontFolder}/700Bold/Play_700Bold.ttf`;

/**
 * Registers both font weights under the name "Play". iOS reads the name from the font files, but
 * Android needs it here.
 */
const fonts = {
  ios: {fonts: [regularFont, boldFont]},
  android: {
    fonts: [
      {
        fontFamily: 'Play',
        fontDefinitions: [
          {path: regularFont, weight: 400},
          {path: boldFont, weight: 700},
        ],
      },
    ],
  },
};

const NOTIFICATION_COLOR = '#ff5500';

/**
 * Options of the Braze plugin. They don't include the API keys, because the app passes those to the
 * Braze SDK at startup.
 */
const customerMessaging = {
  // Without this option, a tap on a campaign's notification does nothing on Android.
  androidHandlePushDeepLinksAutomatically: true,
  // By default, Android would use the app's icon, but show it as a white square.
  androidNotificationSmallIcon: '@drawable/notification_icon',
  androidNotificationAccentColor: NOTIFICATION_COLOR,
  // If a campaign links to our web site, open the page in the app instead of the browser.
  iosForwardUniversalLinks: true,
  // Android delivers all push notifications to a single service of the app, which is Braze's. That
  // service must forward notifications from other senders to `expo-notifications`.
  androidFirebaseMessagingFallbackServiceEnabled: true,
  androidFirebaseMessagingFallbackServiceClasspath:
    'expo.modules.notifications.service.ExpoFirebaseMessagingService',
};

const settings = getBuildSettings();
if (settings.__ZELVAN_ENV__ === 'prod') assertFullyTranslated();

/**
 * The pages of the web site that open in the app. They must match `PAGES` in
 * `src/navigation/links/linkedPages.ts`. Only Android uses this list. iOS downloads a list from the
 * web site instead.
 */
export const LINKED_PAGES = [
  ...['organizers/:id', 'players/:nickname', 'players-modal/:nickname', 'create-team'],
  ...[':gameId/room/:matchId', 'organizer/:profile/*/*/:id', 'user/:profile/*/*/:id'],
  ...['missions/:id', 'championship/:id', 'teams/:id', 'hub/:id', 'inv/:inviteCode'],
  ...['register-game/:id', ':id/tournaments', 'settings/account'],
];

/** Returns undefined for URLs without HTTPS, because phones open only secure links in an app. */
const parseSecureUrl = (address = '') =>
  address.startsWith('https:') ? new URL(address) : undefined;
const webSite = parseSecureUrl(settings._ZELVAN_DOMAIN_);
const shortLinks = parseSecureUrl(settings.__DYNAMIC_LINK_DOMAIN__);
const linkedSites = [webSite, shortLinks].flatMap(url => (url ? `applinks:${url.host}` : []));

/**
 * Returns the URL scheme of a redirect URL, such as "zelvan-login" for "zelvan-login://callback".
 * The app must register this scheme, so that the login page can redirect to the app.
 */
function getUrlSchemes(name: string): string[] {
  const address = settings[name];
  if (!address) return [];
  const [, scheme = 'https'] = /^([a-z][a-z\d+.-]*):/.exec(address) ?? [];
  if (/^https?$/.test(scheme)) {
    throw new Error(
      `${name} is "${address}"; it must begin with a URL scheme of the app, such as com.zelvan.mobile:`,
    );
  }
  return [scheme];
}

/**
 * The URL schemes that open the app. For example, the sign-in pages of gaming platforms redirect to
 * `com.zelvan.mobile://open-id`.
 */
const schemes = new Set([
  ...['zelvan', 'com.zelvan.mobile', 'com.zelvan'],
  ...['__OAUTH_ANDROID_REDIRECT_URL__', '__OAUTH_IOS_REDIRECT_URL__'].flatMap(getUrlSchemes),
]);

type IntentFilter = NonNullable<NonNullable<ExpoConfig['android']>['intentFilters']>[number];
const createIntentFilter = (data: IntentFilter['data']): IntentFilter => ({
  action: 'VIEW',
  autoVerify: true,
  category: ['BROWSABLE', 'DEFAULT'],
  data,
});

const intentFilters = [
  ...(webSite
    ? [
        createIntentFilter(
          LINKED_PAGES.map(page => ({
            scheme: 'https',
            host: webSite.host,
            pathPattern: `/.*/${page.replace(/:\w+|\*/g, '..*')}`,
          })),
        ),
      ]
    : []),
  ...(shortLinks
    ? [
        createIntentFilter([
          {scheme: 'https', host: shortLinks.host, pathPrefix: shortLinks.pathname},
        ]),
      ]
    : []),
];

/** Marks the camera as optional. Otherwise Google Play hides the app from phones without one. */
const withOptionalCamera: ConfigPlugin = expoConfig =>
  withAndroidManifest(expoConfig, android => {
    android.modResults.manifest['uses-feature'] = ['camera', 'camera.autofocus'].map(name => ({
      $: {'android:name': `android.hardware.${name}`, 'android:required': 'false'},
    }));
    return android;
  });

interface KotlinAddition {
  tag: string;
  anchor: RegExp;
  /** 0 inserts the code before the line that matches the anchor, 1 after that line. */
  offset: 0 | 1;
  newSrc: string;
  imports: string[];
}

/**
 * Inserts code into a generated Kotlin file, or updates code that was inserted earlier. The build
 * fails if no line matches the anchor.
 */
function addKotlin(file: {contents: string}, {imports, ...addition}: KotlinAddition): void {
  const {contents} = CodeGenerator.mergeContents({src: file.contents, comment: '//', ...addition});
  file.contents = AndroidConfig.CodeMod.addImports(contents, imports, false);
}

/**
 * Ensures that each tapped notification is handled exactly once.
 *
 * When Android recreates a closed activity, it first repeats the intent that started the activity
 * earlier. `zelvan-old-tap` discards that intent, because its notification was already handled.
 *
 * Android then sends the intent of the new tap. Expo would ignore this intent if `expo-updates` is
 * still delaying the app's start, so `zelvan-new-tap` handles it.
 */
const withNotificationTaps: ConfigPlugin = expoConfig =>
  withMainActivity(expoConfig, activity => {
    addKotlin(activity.modResults, {
      tag: 'zelvan-old-tap',
      anchor: /super\.onCreate\(null\)/,
      offset: 0,
      newSrc: `    val isFromRecents = intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isFromRecents) intent = Intent(Intent.ACTION_MAIN)`,
      imports: ['android.content.Intent'],
    });
    addKotlin(activity.modResults, {
      tag: 'zelvan-new-tap',
      anchor: /^class MainActivity/,
      offset: 1,
      newSrc: `  override fun onNewIntent(intent: Intent) {
    // React Native reads the initial link from this intent.
    setIntent(intent)
    // Expo ignores the intent while the app is loading, so hand it to expo-notifications.
    if (reactDelegate == null) ExpoNotificationLifecycleListener().onNewIntent(intent)
    super.onNewIntent(intent)
  }
`,
      imports: ['expo.modules.notifications.service.delegates.ExpoNotificationLifecycleListener'],
    });
    return activity;
  });

/**
 * Pings detect a dead connection, on which requests would otherwise hang for about 15 minutes. When
 * a ping fails, OkHttp automatically repeats the requests of that connection. Token requests must
 * not be repeated, because each refresh token works only once. Token requests therefore use a
 * separate connection without pings.
 */
const withPings: ConfigPlugin = expoConfig =>
  withMainApplication(expoConfig, application => {
    addKotlin(application.modResults, {
      tag: 'zelvan-pings',
      anchor: /^ +loadReactNative\(this\)/,
      offset: 0,
      newSrc: `    val loginConnections = ConnectionPool(0, 1, TimeUnit.SECONDS)
    NetworkingModule.setCustomClientBuilder { client ->
      client.pingInterval(10, TimeUnit.SECONDS).addInterceptor { chain ->
        val request = chain.request()
        if (request.url.encodedPath.endsWith("/oauth/token")) {
          client.interceptors().clear()
          client.pingInterval(0, TimeUnit.SECONDS).connectionPool(loginConnections)
          client.build().newCall(request).execute()
        } else {
          chain.proceed(request)
        }
      }
    }`,
      imports: [
        'com.facebook.react.modules.network.NetworkingModule',
        'java.util.concurrent.TimeUnit',
        'okhttp3.ConnectionPool',
      ],
    });
    return application;
  });

/** Attributes of the Android theme. `targetApi` is the first API level with the attribute. */
const THEME_ATTRIBUTES = [
  // Prevents a white strip behind the three navigation buttons in light mode.
  {name: 'android:enforceNavigationBarContrast', value: 'false', targetApi: '29'},
  // Keeps phones in dark mode from changing the app's colors.
  {name: 'android:forceDarkAllowed', value: 'false', targetApi: '29'},
  // React Native measures texts by the widths of their letters. Android must break lines by the
  // same widths, because a text that needs one more line than expected loses its last word.
  {name: 'android:useBoundsForWidth', value: 'false', targetApi: '35'},
  // Without these colors, the cursor and selected text in text fields would be teal. `colorAccent`
  // would change the cursor, too, but also make the buttons of system dialogs hard to read.
  {name: 'colorControlActivated', value: '#ff5500'},
  {name: 'android:textColorHighlight', value: '#66ff5500'},
];

const withThemeAttributes: ConfigPlugin = expoConfig =>
  withAndroidStyles(expoConfig, styles => {
    const parent = AndroidConfig.Styles.getAppThemeGroup();
    if (!AndroidConfig.Styles.getStyleParent(styles.modResults, parent)) {
      throw new Error(`The Android styles don't contain "${parent.name}"`);
    }
    for (const attribute of THEME_ATTRIBUTES) {
      const change = {add: true, parent, ...attribute};
      styles.modResults = AndroidConfig.Styles.assignStylesValue(styles.modResults, change);
    }
    return styles;
  });

/**
 * Google Play requires native code that supports memory pages of 16 KB. The Braze SDK depends on an
 * old DataStore version without this support, so add a newer version.
 */
const withLargeMemoryPages: ConfigPlugin = expoConfig =>
  withAppBuildGradle(expoConfig, gradle => {
    const {contents} = CodeGenerator.mergeContents({
      src: gradle.modResults.contents,
      comment: '//',
      tag: 'zelvan-datastore',
      anchor: /^dependencies \{/,
      offset: 1,
      newSrc: "    implementation 'androidx.datastore:datastore-preferences:1.2.1'",
    });
    gradle.modResults.contents = contents;
    return gradle;
  });

/** Gives Gradle twice the default memory, because release builds can run out of it. */
const withMoreBuildMemory: ConfigPlugin = expoConfig =>
  withGradleProperties(expoConfig, properties => {
    AndroidConfig.BuildProperties.updateAndroidBuildProperty(
      properties.modResults,
      'org.gradle.jvmargs',
      '-Xmx4096m -XX:MaxMetaspaceSize=1024m',
    );
    return properties;
  });

const config: ExpoConfig = {
  name: 'ZELVAN',
  slug: 'zelvan',
  version,
  scheme: [...schemes],
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: '#121212',
  icon: './src/assets/app/icon.png',
  ios: {
    bundleIdentifier: settings.__IOS_BUNDLE_ID__,
    supportsTablet: false,
    // Tells the App Store that the app contains no encryption except the operating system's.
    config: {usesNonExemptEncryption: false},
    // Leave out an empty list. It would add an entitlement, and then each build would need a
    // signing certificate.
    ...(linkedSites.length > 0 && {associatedDomains: linkedSites}),
    // `CFBundleAllowMixedLocalizations` shows the system's menus and media players in the phone's
    // language instead of English.
    infoPlist: {
      CFBundleAllowMixedLocalizations: true,
      NSCameraUsageDescription: 'Take photos for your profile, teams, chats and posts.',
      NSPhotoLibraryUsageDescription: 'Choose photos for your profile, teams, chats and posts.',
      // iOS shows this text when the player first presses "Save Image" in the share sheet. Without
      // the text, iOS would terminate the app.
      NSPhotoLibraryAddUsageDescription: 'Save the picture of a result to your photos.',
      // The app never requests the location. But the Braze SDK contains code for that, so Apple
      // requires this text.
      NSLocationWhenInUseUsageDescription: 'Get messages about what happens near you.',
    },
  },
  android: {
    package: settings.__ANDROID_PACKAGE__,
    googleServicesFile: settings.__GOOGLE_SERVICES_FILE__ || undefined,
    // A cloud backup would contain private texts, such as drafts and unsent messages.
    allowBackup: false,
    // The image picker requests this permission. Android silently denies permissions that the app
    // doesn't declare.
    permissions: ['android.permission.CAMERA'],
    blockedPermissions: [
      // Only React Native's developer menu needs this permission. Debug builds declare it
      // separately.
      'android.permission.SYSTEM_ALERT_WINDOW',
      // Libraries add these permissions to schedule notifications and to read the Wi-Fi name. The
      // app does neither.
      'android.permission.RECEIVE_BOOT_COMPLETED',
      'android.permission.ACCESS_WIFI_STATE',
    ],
    intentFilters,
    adaptiveIcon: {
      foregroundImage: './src/assets/app/adaptive.png',
      monochromeImage: './src/assets/app/monochrome.png',
      backgroundColor: '#161616',
    },
  },
  web: {bundler: 'metro', output: 'single', favicon: './src/assets/app/favicon.png'},
  plugins: [
    // iOS 27 terminates apps at launch if they don't support scenes.
    ['expo-build-properties', {ios: {enableSceneSupport: true}}],
    ['@braze/expo-plugin', customerMessaging],
    // The app only plays short sounds, so it needs neither the microphone nor background playback.
    [
      'expo-audio',
      {microphonePermission: false, recordAudioAndroid: false, enableBackgroundPlayback: false},
    ],
    ['expo-font', fonts],
    [
      'expo-splash-screen',
      {image: './src/assets/app/splash.png', imageWidth: 160, backgroundColor: '#161616'},
    ],
    // Use portrait from the start. On iOS, `orientation.lockPortrait` has no effect while the app
    // is starting or in the background.
    ['expo-screen-orientation', {initialOrientation: 'PORTRAIT_UP'}],
    [
      'expo-notifications',
      {
        icon: './src/assets/app/notification.png',
        color: NOTIFICATION_COLOR,
        defaultChannel: 'default',
        mode: settings.__ZELVAN_ENV__ === 'prod' ? 'production' : 'development',
      },
    ],
  ],
  experiments: {reactCompiler: true},
  runtimeVersion: {policy: 'appVersion'},
  updates: {url: settings.__UPDATES_URL__ || undefined},
  extra: {settings},
};

const plugins = [
  withOptionalCamera,
  withNotificationTaps,
  withPings,
  withThemeAttributes,
  withLargeMemoryPages,
  withMoreBuildMemory,
];

export default plugins.reduce((all, plugin) => plugin(all), config);
