import {runInThisContext} from 'node:vm';
import axios from 'axios';
import '../setupNode';
import {watchWorklets} from './worklets';

// The network is real.
Object.assign(
  globalThis,
  runInThisContext('({fetch, Headers, Request, Response, AbortController, AbortSignal})'),
);

// Translating a screen's modules can hold up this process, sandbox and all, for longer than the app
// waits for an answer.
const send = axios.getAdapter('http');
axios.defaults.adapter = config => send({...config, timeout: 0});

// What the phones' engine lacks.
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

/** An iPhone's `Intl` cuts dates at every sign, writes a unit in another one, and knows no days. */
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
      if (unit === 'day') throw new RangeError('An iPhone has no unit "day"');
      return (value: number) => `${value * (unit === 'hour' ? 3600 : 60)} seconds`;
    },
  });
}

watchWorklets();

// Modules that draw nothing and need a phone's native part: their twins stand in.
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
  nativeApplicationVersion: require('#/platform/version.json').version,
}));
jest.mock('expo-secure-store', () => {
  const items = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => items.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => items.set(key, value),
    deleteItemAsync: async (key: string) => items.delete(key),
  };
});

// Native views: a plain one stands in each place, so that its style is still looked at.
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

// No view has a native handle here, and a sheet that scrolls asks for that of its list.
jest.mock('@gorhom/bottom-sheet/src/utilities/findNodeHandle', () => ({
  findNodeHandle: () => 1,
}));
