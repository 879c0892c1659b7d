interface Worklet {
  name: string;
  __closure: Record<string, unknown>;
  __initData?: {code: string; location?: string};
}

const createdWorklets: Worklet[] = [];

/**
 * Records every new worklet. The compiler sets the property `__closure` of each worklet, which
 * calls the setter below.
 */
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

/** Functions of the animation libraries. Some of them are worklets only in builds for phones. */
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

/** Returns the value of a path such as `theme.getColor` in a worklet's closure. */
function getClosureValue(closure: Record<string, unknown>, path: string): unknown {
  let value: unknown = closure;
  for (const key of path.split(/\??\./)) {
    const owner = Object(value);
    // Skip the methods of shared values, because phones replace them on the UI thread.
    value = owner._isReanimatedSharedValue ? undefined : owner[key];
  }
  return value;
}

/**
 * Finds faults in the app's new worklets: calls of plain functions, which would fail on a phone, and
 * global objects such as `process`, which a phone would copy to its UI thread.
 */
export function findWorkletFaults(): string[] {
  return createdWorklets.splice(0).flatMap(({__closure: closure, __initData}) => {
    const {code = '', location = ''} = __initData ?? {};
    if (location.includes('node_modules')) return [];
    const calls = [...code.matchAll(CALL)]
      .map(([, path = '']) => path)
      .filter(path => isPlainFunction(getClosureValue(closure, path)))
      .map(path => `A worklet in ${location} calls the plain function ${path}`);
    const copies = Object.entries(closure)
      .filter(([name, value]) => Object(value) === value && Reflect.get(globalThis, name) === value)
      .map(([name]) => `A worklet in ${location} copies the global object ${name}`);
    return [...calls, ...copies];
  });
}
