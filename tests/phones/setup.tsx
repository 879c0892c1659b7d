import {runInThisContext} from 'node:vm';
import '../setupNode';
import {watchRequests} from './network';
import {watchWorklets} from './worklets';

// Use Node's network functions, because the app sends real requests to a sandbox.
Object.assign(
  globalThis,
  runInThisContext('({fetch, Headers, Request, Response, AbortController, AbortSignal})'),
);

watchRequests();

// Remove functions that the phones' JavaScript engine doesn't have.
const MISSING_METHODS: [object, string[]][] = [
  [Array.prototype, ['toSorted', 'toReversed', 'toSpliced', 'with']],
  [Object, ['groupBy']],
  [Map, ['groupBy']],
  [Intl, ['ListFormat', 'DisplayNames', 'Segmenter']],
  [Intl, ['Locale', 'PluralRules', 'RelativeTimeFormat']],
];
for (const [owner, names] of MISSING_METHODS)
  for (const name of names) Reflect.deleteProperty(owner, name);

const {Platform} = require('react-native') as typeof import('react-native');
if (Platform.OS === 'ios') imitateIPhoneIntl();

/**
 * Imitates the `Intl` of iPhones, which splits dates at every symbol, converts units to seconds,
 * and doesn't support days.
 */
function imitateIPhoneIntl() {
  const {formatToParts} = Intl.DateTimeFormat.prototype;
  Intl.DateTimeFormat.prototype.formatToParts = function (date) {
    return formatToParts
      .call(this, date)
      .flatMap(({type, value}) =>
        value.split(/([^\p{L}\p{N}])/u).map(piece => ({type, value: piece})),
      );
  };
  const numbers = Intl.NumberFormat.prototype;
  const format = Object.getOwnPropertyDescriptor(numbers, 'format')?.get;
  Object.defineProperty(numbers, 'format', {
    get(this: Intl.NumberFormat) {
      const write = format?.call(this);
      const {style, unit = ''} = this.resolvedOptions();
      if (style !== 'unit') return write;
      if (unit === 'day') throw new RangeError('iPhones do not support the unit "day"');
      return (value: number) => `${value * (unit === 'hour' ? 3600 : 60)} seconds`;
    },
  });
}

watchWorklets();

// These modules need native code but render nothing. Replace them with their browser versions.
for (const name of [
  'connectivity',
  'customerMessaging',
  'pushNotifications',
  'random',
  'updates',
]) {
  jest.doMock(`#/platform/${name}`, () => jest.requireActual(`#/platform/${name}.web`));
}

jest.mock('expo-application', () => ({
  nativeApplicationVersion: '9.9.9',
  nativeBuildVersion: '1',
}));
jest.mock('expo-secure-store', () => {
  const items = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => items.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => items.set(key, value),
    deleteItemAsync: async (key: string) => items.delete(key),
  };
});

// Replace native views with plain views, so that the tests still check their styles.
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
);
jest.mock('react-native-webview', () => {
  const {View} = require('react-native');
  return {__esModule: true, default: View, WebView: View};
});
jest.mock('#/platform/InteractiveAnimation', () => ({
  InteractiveAnimation: require('react-native').View,
}));
jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => undefined,
  createAudioPlayer: () => ({play() {}, pause() {}, remove() {}}),
}));
jest.mock('expo-video', () => {
  const player = {play() {}, pause() {}, addListener: () => ({remove() {}})};
  return {useVideoPlayer: () => player, VideoView: require('react-native').View};
});

// Sheets with a list need the native handle of the list, and tests have no native handles.
jest.mock('@gorhom/bottom-sheet/src/utilities/findNodeHandle', () => ({
  findNodeHandle: () => 1,
}));
