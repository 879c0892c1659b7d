interface Worklet {
  name: string;
  __closure: Record<string, unknown>;
  __initData?: {code: string; location?: string};
}

const createdWorklets: Worklet[] = [];

/** The compiler gives every worklet its closure, which is how all of them come by here. */
export function watchWorklets(): void {
  Object.defineProperty(Function.prototype, '__closure', {
    configurable: true,
    set(value) {
      Object.defineProperty(this, '__closure', {value, writable: true, enumerable: true});
      createdWorklets.push(this);
    },
  });
}

const CALL = /(?<![\w$.])([\w$]+(?:\??\.[\w$]+)*)(?:\?\.)?\(/g;

/** Some of these are worklets only in the builds for phones. */
let libraryFunctions: Set<unknown> | undefined;

function isPlainFunction(value: unknown): boolean {
  if (typeof value !== 'function' || '__workletHash' in value) return false;
  libraryFunctions ??= new Set(
    ['react-native-worklets', 'react-native-reanimated'].flatMap(name =>
      Object.values(require(name)),
    ),
  );
  return !libraryFunctions.has(value) && !String(value).includes('[native code]');
}

/** Calls of plain functions in the app's worklets that were made since the last look. */
export function findWorkletFaults(): string[] {
  return createdWorklets
    .splice(0)
    .flatMap(({__closure, __initData: {code = '', location = ''} = {}}) => {
      if (location.includes('node_modules')) return [];
      return [...code.matchAll(CALL)].flatMap(([, path = '']) => {
        let value: unknown = __closure;
        for (const key of path.split(/\??\./)) {
          // A shared value has methods of its own on the other thread.
          const owner = Object(value);
          value = owner._isReanimatedSharedValue ? undefined : owner[key];
        }
        return isPlainFunction(value)
          ? `A worklet of ${location} calls the plain function ${path}`
          : [];
      });
    });
}
