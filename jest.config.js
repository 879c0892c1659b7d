const expo = require('jest-expo/ios/jest-preset');

require('./tests/extendWorkerExitTimeout');

// The tests only send requests to this machine. Otherwise, `axios` would send them to a company's
// proxy.
process.env.no_proxy = '*';

const aliases = {'^#/(.*)$': '<rootDir>/src/$1', '^#sandbox/(.*)$': '<rootDir>/sandbox/$1'};
const transform = {
  '\\.tsx?$': ['@swc/jest', {jsc: {target: 'es2023', transform: {react: {runtime: 'automatic'}}}}],
};

/** These packages only contain ES modules, so Jest must transpile them. */
const modules = '@dicebear|react-intl|intl-messageformat|@formatjs|@react-navigation|pbf';

/** Unit and integration tests, which run in Node with the browser's version of platform modules. */
const node = {
  displayName: 'node',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/{src,sandbox,scripts}/**/*.test.ts'],
  moduleFileExtensions: ['web.ts', 'web.tsx', 'ts', 'tsx', 'js', 'mjs', 'json'],
  moduleNameMapper: {
    ...aliases,
    // Sagas use React Navigation to open screens. Its core package works without React Native.
    '^@react-navigation/native$': require.resolve('@react-navigation/core'),
  },
  setupFiles: ['<rootDir>/tests/setupTimers.ts', '<rootDir>/tests/setupNode.ts'],
  transform: {
    ...transform,
    '\\.js$': ['@swc/jest', {jsc: {target: 'es2023'}}],
    '\\.(png|jpg)$': '<rootDir>/tests/pictureTransform.js',
  },
  transformIgnorePatterns: [`/node_modules/(?!(${modules}|@xmpp|ltx))`],
};

const resolveForNode = (...names) =>
  Object.fromEntries(names.map(name => [`^${name}$`, require.resolve(name)]));

/** Like the transform of the `jest-expo` preset, but with React Compiler. */
const createAppTransform = (platform, options) => ({
  '\\.[jt]sx?$': [
    'babel-jest',
    {caller: {name: 'metro', bundler: 'jest', platform, supportsReactCompiler: true}, ...options},
  ],
});

/** Component tests, which resolve modules as on iOS. */
const views = {
  displayName: 'views',
  preset: 'jest-expo/ios',
  testMatch: ['<rootDir>/src/**/*.test.tsx'],
  // `immer` and `react-redux` give React Native a build that Jest can't load.
  moduleNameMapper: {
    ...aliases,
    ...resolveForNode('immer', 'react-redux'),
    // Like Metro, use the package's source. The worklets of its build capture all of React Native.
    '^@gorhom/bottom-sheet$': '<rootDir>/node_modules/@gorhom/bottom-sheet/src/index.ts',
  },
  transform: createAppTransform('ios'),
  resolver: 'react-native-worklets/jest/resolver',
  // `@gorhom/bottom-sheet` must be transpiled too, because Babel creates its worklets.
  transformIgnorePatterns: expo.transformIgnorePatterns.map(pattern =>
    pattern.replace('react-native|', `react-native|@gorhom|${modules}|`),
  ),
  setupFiles: [
    'react-native-gesture-handler/jestSetup',
    '<rootDir>/tests/setupTimers.ts',
    '<rootDir>/tests/setupViews.ts',
  ],
};

/** End-to-end tests, which run the main user flows in a browser on the exported app. */
const browser = {
  displayName: 'browser',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  moduleNameMapper: aliases,
  globalSetup: '<rootDir>/e2e/prepare.ts',
  transform: node.transform,
  transformIgnorePatterns: node.transformIgnorePatterns,
};

/** Runs the whole app against a sandbox, with modules resolved as on Android or iOS. */
const createPhoneProject = platform => ({
  ...views,
  displayName: platform,
  preset: `jest-expo/${platform}`,
  testMatch: ['<rootDir>/tests/{phones,lives}/*.test.tsx'],
  // These tests send real requests, so `axios` and `ws` need their Node builds.
  moduleNameMapper: {...views.moduleNameMapper, ...resolveForNode('axios', 'ws')},
  transform: {
    '\\.riv$': '<rootDir>/tests/pictureTransform.js',
    '/sandbox/.+\\.ts$': transform['\\.tsx?$'],
    ...createAppTransform(platform, {plugins: ['./tests/phones/importAsRequire.js']}),
  },
  setupFiles: [...views.setupFiles, '<rootDir>/tests/phones/setup.tsx'],
});

const SUITES = {
  unit: [node, views],
  phones: [createPhoneProject('android'), createPhoneProject('ios')],
  browser: [browser],
};
const suite = process.env.SUITE ?? 'unit';
// This time zone has no name, so times end in "GMT+1". The tests check that the app doesn't show
// the truncated "GMT" that iOS returns.
if (suite === 'phones') process.env.TZ = 'Africa/Lagos';

module.exports = {
  projects: SUITES[suite],
  // Restart workers that have loaded the whole app several times, because they become slow.
  workerIdleMemoryLimit: suite === 'phones' && !process.env.LIVES ? '300MB' : undefined,
  // Each worker also runs a browser, often with two windows, so start fewer workers.
  ...(suite === 'browser' && {maxWorkers: '50%'}),
  // Allow for busy machines and fresh clones, where each test must first transpile its modules.
  // Tests use shorter timeouts for the conditions that they wait for.
  testTimeout: suite === 'unit' ? 180_000 : 600_000,
};
