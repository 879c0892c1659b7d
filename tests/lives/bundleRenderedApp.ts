import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join, resolve} from 'node:path';
import {type TransformOptions, transformSync} from '@babel/core';
import {build} from 'esbuild';

/** Keeps the transpiled modules, because transpiling all of them takes a minute. */
const CACHE_FOLDER = 'node_modules/.cache/simulations';

/** These platform modules need native code. The simulated phone uses their browser versions. */
const MODULES_FOR_BROWSERS = [
  ...['connectivity', 'crashReporter', 'customerMessaging', 'productAnalytics'],
  ...['pushNotifications', 'random', 'updates'],
].map(name => `#/platform/${name}`);

const CALLER: TransformOptions['caller'] & Record<string, unknown> = {
  name: 'metro',
  bundler: 'metro',
  platform: 'ios',
  supportsReactCompiler: true,
};

/** Transpiles a module of the app as Metro does, including React Compiler. */
function transpile(path: string): string {
  const source = readFileSync(path, 'utf8');
  const key = createHash('sha1').update(path).update(source).digest('hex');
  const cached = join(CACHE_FOLDER, key);
  if (existsSync(cached)) return readFileSync(cached, 'utf8');
  const code = transformSync(source, {filename: path, caller: CALLER})?.code ?? '';
  writeFileSync(cached, code);
  return code;
}

/**
 * Bundles the app with its views into one script. The script loads packages with Jest, because they
 * need Jest's mocks. All apps of a process share them, because they contain no state of an app.
 */
export async function bundleRenderedApp(outfile: string): Promise<void> {
  mkdirSync(CACHE_FOLDER, {recursive: true});
  await build({
    entryPoints: [join(__dirname, 'renderedApp.tsx')],
    bundle: true,
    outfile,
    platform: 'node',
    packages: 'external',
    alias: Object.fromEntries(
      MODULES_FOR_BROWSERS.map(name => [name, resolve(`${name.replace('#', 'src')}.web`)]),
    ),
    resolveExtensions: ['.ts', '.tsx', '.js', '.json'],
    loader: {'.png': 'empty', '.jpg': 'empty', '.riv': 'empty', '.mp3': 'empty', '.wav': 'empty'},
    plugins: [
      {
        name: 'babel',
        setup: ({onLoad}) =>
          onLoad({filter: /\.tsx?$/}, ({path}) => ({contents: transpile(path), loader: 'js'})),
      },
    ],
    logLevel: 'error',
  });
}
