// Lets Node load the app's modules as a browser gets them: x.web.ts in place of x.ts, and of
// pictures their names.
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

// Animations ask for frames.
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
