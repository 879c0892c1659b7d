interface Worklet {
  name: string;
  __closure: Record<string, unknown>;
  __initData?: {code: string; location?: string};
}

const made: Worklet[] = [];

/** The compiler gives every worklet its closure, which is how all of them come by here. */
export function watchWorklets(): void {
  Object.defineProperty(Function.prototype, '__closure', {
    configurable: true,
    set(value) {
      Object.defineProperty(this, '__closure', {value, writable: true, enumerable: true});
      made.push(this);
    },
  });
}

const CALL = /(?<![\w$.])([\w$]+(?:\??\.[\w$]+)*)(?:\?\.)?\(/g;

/** Some of these are worklets only in the builds for phones. */
let ofLibraries: Set<unknown> | undefined;

function isPlain(value: unknown): boolean {
  if (typeof value !== 'function' || '__workletHash' in value) return false;
  ofLibraries ??= new Set(
    ['react-native-worklets', 'react-native-reanimated'].flatMap(name =>
      Object.values(require(name)),
    ),
  );
  return !ofLibraries.has(value) && !String(value).includes('[native code]');
}

/** Calls of plain functions in the app's worklets that were made since the last look. */
export function workletFaults(): string[] {
  return made.splice(0).flatMap(({__closure, __initData: {code = '', location = ''} = {}}) => {
    if (location.includes('node_modules')) return [];
    return [...code.matchAll(CALL)].flatMap(([, path = '']) => {
      let value: unknown = __closure;
      for (const key of path.split(/\??\./)) {
        // A shared value has methods of its own on the other thread.
        const owner = Object(value);
        value = owner._isReanimatedSharedValue ? undefined : owner[key];
      }
      return isPlain(value) ? `A worklet of ${location} calls the plain function ${path}` : [];
    });
  });
}
