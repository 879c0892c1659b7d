// Lets Node load the app's modules as a browser build does: x.web.ts replaces x.ts, and an imported
// picture is its file path.
import {existsSync} from 'node:fs';
import Module from 'node:module';

const loader = Module as unknown as {
  _resolveFilename: (request: string, ...rest: unknown[]) => string;
  _extensions: Record<string, (module: {exports: unknown}, file: string) => void>;
};
const resolve = loader._resolveFilename;

loader._resolveFilename = (request, ...rest) => {
  const file = resolve(request === 'react-native' ? 'react-native-web' : request, ...rest);
  const twin = file.replace(/\.[jt]sx?$/, '.web$&');
  return twin !== file && existsSync(twin) ? twin : file;
};

// Animations need these functions, which Node lacks.
Object.assign(globalThis, {
  requestAnimationFrame: (draw: (time: number) => void) =>
    setTimeout(() => draw(performance.now()), 16),
  cancelAnimationFrame: clearTimeout,
});

for (const extension of ['.png', '.jpg']) {
  loader._extensions[extension] = (module, file) => {
    module.exports = file;
  };
}
