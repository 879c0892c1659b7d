import {readFileSync} from 'node:fs';
import {join} from 'node:path';
import {parseEnv} from 'node:util';
import type {ExpoConfig} from 'expo/config';

/**
 * The settings of this build: from the environment (or .env), else the sandbox's. A production
 * build gets no defaults, so that a forgotten setting shows at start instead of in the field.
 */
function buildSettings(): Record<string, string> {
  const sandbox = parseEnv(readFileSync(join(__dirname, '.env.example'), 'utf8'));
  const isProduction = process.env.__ZELVAN_ENV__ === 'prod';
  return Object.fromEntries(
    Object.entries(sandbox).map(([name, value]) => [
      name,
      process.env[name] ?? (isProduction ? '' : (value ?? '')),
    ]),
  );
}

const play = 'node_modules/@expo-google-fonts/play';
const normal = `${play}/400Regular/Play_400Regular.ttf`;
const bold = `${play}/700Bold/Play_700Bold.ttf`;

/** Both weights under one name. iOS reads the name in the files, Android is told. */
const fonts = {
  ios: {fonts: [normal, bold]},
  android: {
    fonts: [
      {
        fontFamily: 'Play',
        fontDefinitions: [
          {path: normal, weight: 400},
          {path: bold, weight: 700},
        ],
      },
    ],
  },
};

const config: ExpoConfig = {
  name: 'ZELVAN',
  slug: 'zelvan',
  version: '0.1.0',
  scheme: 'zelvan',
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: '#121212',
  icon: './src/assets/app/icon.png',
  ios: {bundleIdentifier: 'com.zelvan.app', supportsTablet: false},
  android: {
    package: 'com.zelvan.app',
    adaptiveIcon: {
      foregroundImage: './src/assets/app/adaptive.png',
      monochromeImage: './src/assets/app/monochrome.png',
      backgroundColor: '#161616',
    },
  },
  web: {bundler: 'metro', output: 'single', favicon: './src/assets/app/favicon.png'},
  plugins: [
    ['expo-font', fonts],
    [
      'expo-splash-screen',
      {image: './src/assets/app/splash.png', imageWidth: 160, backgroundColor: '#161616'},
    ],
  ],
  experiments: {reactCompiler: true},
  extra: {settings: buildSettings()},
};

export default config;
