import {createRequire} from 'node:module';
import {join} from 'node:path';
import {Script} from 'node:vm';
import {build} from 'esbuild';
import type {Device} from './device';
import type {HeadlessApp} from './headlessApp';
import {SETTINGS} from './settings';

/**
 * Bundles the app without its views into one script. Each start on a simulated phone runs the
 * script again, so that nothing remains of an earlier start, as in a new process.
 */
export async function bundleHeadlessApp(): Promise<(device: Device) => HeadlessApp> {
  const settings = Object.fromEntries(
    Object.entries(SETTINGS).map(([name, value]) => [`process.env.${name}`, JSON.stringify(value)]),
  );
  const entry = join(__dirname, 'headlessApp.tsx');
  const {outputFiles} = await build({
    entryPoints: [entry],
    bundle: true,
    write: false,
    platform: 'node',
    format: 'cjs',
    jsx: 'automatic',
    // The browser versions of the platform modules (`.web.ts`) don't need a phone.
    resolveExtensions: ['.web.ts', '.web.tsx', '.ts', '.tsx', '.js', '.mjs', '.json'],
    alias: {'@react-navigation/native': '@react-navigation/core'},
    loader: {'.png': 'empty', '.jpg': 'empty'},
    define: {__DEV__: 'false', 'process.env.NODE_ENV': '"production"', ...settings},
    logLevel: 'error',
  });
  const code = `(function (module, exports, require) {${outputFiles[0]?.text}\n})`;
  const runBundle = new Script(code, {filename: 'app.js'}).runInThisContext();
  const requireHere = createRequire(entry);
  return device => {
    const module = {exports: {} as {startApp(device: Device): HeadlessApp}};
    runBundle(module, module.exports, requireHere);
    // react-redux stores its React context in this global object. Without this line, the context
    // would keep every app that has ended in memory.
    Reflect.deleteProperty(globalThis, Symbol.for('react-redux-context'));
    return module.exports.startApp(device);
  };
}
