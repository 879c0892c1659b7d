import {existsSync, readFileSync} from 'node:fs';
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
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';
import {version} from './src/platform/version.json';

/** The password sign-in of builds for automated tests. No other build may hold what it takes. */
const PASSWORD_SIGN_IN_SETTINGS = [
  ...['__OAUTH_CLIENT_ID__', '__OAUTH_CLIENT_SECRET__'],
  ...['__TEST_EMAIL__', '__TEST_PASSWORD__'],
];

/** Under any other ids a release would be a new app, and no update of the published one. */
const STORE_IDS = ['__ANDROID_PACKAGE__', '__IOS_BUNDLE_ID__'];

type Settings = Record<string, string | undefined>;

function readSettings(name: string): Settings {
  const file = join(__dirname, name);
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {};
}

/** Names all at once what a "prod" build may not hold, such as what is left of a copied example. */
function assertSafeForProduction(allSettings: Settings, sandbox: Settings): void {
  const problems = Object.entries(allSettings).flatMap(([name, value = '']) => {
    if (!value && STORE_IDS.includes(name)) return `${name} is missing`;
    if (value && value === sandbox[name] && !/^(true|false)$/.test(value)) {
      return `${name} is still the sandbox's`;
    }
    if (/^(http|ws):/i.test(value)) return `${name} is not encrypted: https: and wss: only`;
    if (name === '__IS_TEST_ENV__' && value === 'true') {
      return `${name} brings a test account and its password`;
    }
    return [];
  });
  if (problems.length) throw new Error(['Not fit for a "prod" build:', ...problems].join('\n  '));
}

/**
 * The settings of this build: from the environment (or .env), else the sandbox's. A production
 * build gets no defaults, so that a forgotten setting shows at start instead of in the field. Which
 * of the two a build is has no default: a release without its .env would call localhost.
 */
function getBuildSettings(): Settings {
  const {SANDBOX_HOST: _, ...sandbox} = readSettings('.env.example');
  // `expo export` asks for this file before it has read .env.
  const isEnvFileUnread = process.env.__ZELVAN_ENV__ === undefined;
  const environment: Settings = {...(isEnvFileUnread && readSettings('.env')), ...process.env};
  const platform = environment.__ZELVAN_ENV__ ?? '';
  if (!['stage', 'prod'].includes(platform)) {
    throw new Error(
      `__ZELVAN_ENV__ is "${platform}"; it must be "stage" or "prod" (see .env.example)`,
    );
  }
  const isForTests = environment.__IS_TEST_ENV__ === 'true';
  const names = Object.keys(sandbox).filter(
    name => isForTests || !PASSWORD_SIGN_IN_SETTINGS.includes(name),
  );
  const sandboxAddress = `//${environment.SANDBOX_HOST || 'localhost'}:4600`;
  const getSetting = (name: string) =>
    platform === 'prod'
      ? environment[name]
      : (environment[name] ?? sandbox[name])?.replace('//localhost:4600', sandboxAddress);
  const buildSettings = Object.fromEntries(
    names.map(name => [name, getSetting(name)?.replaceAll('"', '').trim()]),
  );
  if (platform === 'prod') assertSafeForProduction(buildSettings, sandbox);
  return buildSettings;
}

const fontFolder = 'node_modules/@expo-google-fonts/play';
const regularFont = `${fontFolder}/400Regular/Play_400Regular.ttf`;
const boldFont = `${fontFolder}/700Bold/Play_700Bold.ttf`;

/** Both weights under one name. iOS reads the name in the files, Android is told. */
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

/** Of the phone's notifications. */
const NOTIFICATION_COLOR = '#ff5500';

/** Keys come from the settings, at start. */
const customerMessaging = {
  // By itself, a campaign's notification opens nothing on Android: neither its link nor the app.
  androidHandlePushDeepLinksAutomatically: true,
  // That of the other notifications. By itself it would be the app's own, as a white square.
  androidNotificationSmallIcon: '@drawable/notification_icon',
  androidNotificationAccentColor: NOTIFICATION_COLOR,
  // Links to the web site open the app's own screens.
  iosForwardUniversalLinks: true,
  // Android hands pushes to one service only, so this one passes on those of the platform.
  androidFirebaseMessagingFallbackServiceEnabled: true,
  androidFirebaseMessagingFallbackServiceClasspath:
    'expo.modules.notifications.service.ExpoFirebaseMessagingService',
};

const settings = getBuildSettings();

/**
 * The pages of the web site that a phone opens in the app, as `src/navigation/links/linkedPages.ts` has them.
 * Android is told here. iOS asks the web site itself.
 */
export const LINKED_PAGES = [
  ...['organizers/:id', 'players/:nickname', 'players-modal/:nickname', 'create-team'],
  ...[':gameId/room/:matchId', 'organizer/:profile/*/*/:id', 'user/:profile/*/*/:id'],
  ...['missions/:id', 'championship/:id', 'teams/:id', 'hub/:id', 'inv/:inviteCode'],
  ...['register-game/:id', ':id/tournaments', 'settings/account'],
];

/** Only secure sites can prove to a phone that they belong to the app. */
const parseSecureUrl = (address = '') =>
  address.startsWith('https:') ? new URL(address) : undefined;
const webSite = parseSecureUrl(settings._ZELVAN_DOMAIN_);
const shortLinks = parseSecureUrl(settings.__DYNAMIC_LINK_DOMAIN__);
const linkedSites = [webSite, shortLinks].flatMap(url => (url ? `applinks:${url.host}` : []));

/** By which a phone's browser finds back to the app from the login page. */
function getUrlSchemes(name: string): string[] {
  const address = settings[name];
  if (!address) return [];
  const [, scheme = 'https'] = /^([a-z][a-z\d+.-]*):/.exec(address) ?? [];
  if (/^https?$/.test(scheme)) {
    throw new Error(
      `${name} is "${address}"; it must begin with a scheme of the app's own, as com.zelvan.mobile: is`,
    );
  }
  return [scheme];
}

/** The second is where a gaming platform's sign-in page returns to. */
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

/** The store offers an app that may take photos only to phones with a camera, unless told so. */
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
  /** From the line of the anchor: 0 is before it. */
  offset: 0 | 1;
  newSrc: string;
  imports: string[];
}

/** Adds lines to a generated source, or renews them. Expo stops the build where the anchor is missing. */
function addKotlin(file: {contents: string}, {imports, ...addition}: KotlinAddition): void {
  const {contents} = CodeGenerator.mergeContents({src: file.contents, comment: '//', ...addition});
  file.contents = AndroidConfig.CodeMod.addImports(contents, imports, false);
}

/**
 * Android ends an app that is out of sight, and makes its activity anew for the next tap: with what
 * had once started it, and then with the tap. Expo turns the tap away while updates hold up the start.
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
    // The script asks for its link as it starts.
    setIntent(intent)
    // Else it is turned away. The push library keeps it for the script.
    if (reactDelegate == null) ExpoNotificationLifecycleListener().onNewIntent(intent)
    super.onNewIntent(intent)
  }
`,
      imports: ['expo.modules.notifications.service.delegates.ExpoNotificationLifecycleListener'],
    });
    return activity;
  });

/**
 * Without pings, a connection that has died in silence takes all calls for a quarter of an hour. But
 * a call is sent again by itself when a ping ends its connection, and a login can be sent only once: it
 * goes without pings, on a connection of its own, and else as React Native has built it.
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

/** Else a phone in light mode draws a white strip behind its three buttons. */
const withTransparentNavigationBar: ConfigPlugin = expoConfig =>
  withAndroidStyles(expoConfig, styles => {
    const parent = AndroidConfig.Styles.getAppThemeGroup();
    if (!AndroidConfig.Styles.getStyleParent(styles.modResults, parent)) {
      throw new Error(`Android's styles lack "${parent.name}"`);
    }
    styles.modResults = AndroidConfig.Styles.assignStylesValue(styles.modResults, {
      add: true,
      parent,
      name: 'android:enforceNavigationBarContrast',
      value: 'false',
      targetApi: '29',
    });
    return styles;
  });

/** The store wants native code that fits memory pages of 16 KB. The messaging SDK brings an older DataStore. */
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
    // The App Store asks at every upload. The app encrypts with nothing but what the system has.
    config: {usesNonExemptEncryption: false},
    // Even an empty list would be an entitlement, and that takes a certificate, on a simulator too.
    ...(linkedSites.length > 0 && {associatedDomains: linkedSites}),
    // The system's own menus and players in the app speak the phone's language, not only English.
    infoPlist: {
      CFBundleAllowMixedLocalizations: true,
      NSCameraUsageDescription: 'Take photos for your profile, teams, chats and posts.',
      NSPhotoLibraryUsageDescription: 'Choose photos for your profile, teams, chats and posts.',
      // The share sheet offers "Save Image", and ends an app that lacks this text.
      NSPhotoLibraryAddUsageDescription: 'Save the picture of a result to your photos.',
      // The app never asks, but the messaging SDK could, and Apple wants a text for that.
      NSLocationWhenInUseUsageDescription: 'Get messages about what happens near you.',
    },
  },
  android: {
    package: settings.__ANDROID_PACKAGE__,
    googleServicesFile: settings.__GOOGLE_SERVICES_FILE__ || undefined,
    // The picker asks for it, and Android refuses unseen what an app hasn't declared.
    permissions: ['android.permission.CAMERA'],
    blockedPermissions: [
      // Only the developer menu draws over other apps, and debug builds bring their own permission.
      'android.permission.SYSTEM_ALERT_WINDOW',
      // Libraries bring these, for planned notifications and the name of the network.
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
    // iOS 27 ends an app at launch that has no scenes.
    ['expo-build-properties', {ios: {enableSceneSupport: true}}],
    ['@braze/expo-plugin', customerMessaging],
    // Short sounds only: no microphone, and nothing plays in the background.
    [
      'expo-audio',
      {microphonePermission: false, recordAudioAndroid: false, enableBackgroundPlayback: false},
    ],
    ['expo-font', fonts],
    [
      'expo-splash-screen',
      {image: './src/assets/app/splash.png', imageWidth: 160, backgroundColor: '#161616'},
    ],
    // On iOS, what the app asks for itself holds neither during its start nor in the background.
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
  withTransparentNavigationBar,
  withLargeMemoryPages,
];

export default plugins.reduce((all, plugin) => plugin(all), config);
