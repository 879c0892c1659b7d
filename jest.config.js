const expo = require('jest-expo/ios/jest-preset');

require('./tests/extendWorkerExitTimeout');
if (process.env.LIVES) require('./tests/lives/cacheModules');

const aliases = {'^#/(.*)$': '<rootDir>/src/$1', '^#sandbox/(.*)$': '<rootDir>/sandbox/$1'};
const transform = {
  '\\.tsx?$': ['@swc/jest', {jsc: {target: 'es2023', transform: {react: {runtime: 'automatic'}}}}],
};

/** These come as modules only, which Jest has to translate first. */
const modules = '@dicebear|react-intl|intl-messageformat|@formatjs|@react-navigation|pbf';

/** Rules and roads: plain Node, with the browser's twins of the platform modules. */
const node = {
  displayName: 'node',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/{src,sandbox,scripts}/**/*.test.ts'],
  moduleFileExtensions: ['web.ts', 'web.tsx', 'ts', 'tsx', 'js', 'mjs', 'json'],
  moduleNameMapper: {
    ...aliases,
    // Workers open screens. The part of the framework that needs no phone is enough for them.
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

/** As the preset has it, and with React Compiler. */
const createAppTransform = (platform, options) => ({
  '\\.[jt]sx?$': [
    'babel-jest',
    {caller: {name: 'metro', bundler: 'jest', platform, supportsReactCompiler: true}, ...options},
  ],
});

/** Views, as a phone draws them. */
const views = {
  displayName: 'views',
  preset: 'jest-expo/ios',
  testMatch: ['<rootDir>/src/**/*.test.tsx'],
  // What these two offer to phones is in a form that Jest can't load.
  moduleNameMapper: {
    ...aliases,
    ...resolveForNode('immer', 'react-redux'),
    // As the bundler takes it: the worklets of its build would hold all of React Native.
    '^@gorhom/bottom-sheet$': '<rootDir>/node_modules/@gorhom/bottom-sheet/src/index.ts',
  },
  transform: createAppTransform('ios'),
  resolver: 'react-native-worklets/jest/resolver',
  // The sheets have worklets too, which are made in translating.
  transformIgnorePatterns: expo.transformIgnorePatterns.map(pattern =>
    pattern.replace('react-native|', `react-native|@gorhom|${modules}|`),
  ),
  setupFiles: [
    'react-native-gesture-handler/jestSetup',
    '<rootDir>/tests/setupTimers.ts',
    '<rootDir>/tests/setupViews.ts',
  ],
};

/** The roads that a player walks, in a browser on the exported app. */
const browser = {
  displayName: 'browser',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  moduleNameMapper: aliases,
  globalSetup: '<rootDir>/e2e/prepare.ts',
  transform: node.transform,
  transformIgnorePatterns: node.transformIgnorePatterns,
};

/** The whole app against a sandbox, as one kind of phone resolves it. */
const createPhoneProject = platform => ({
  ...views,
  displayName: platform,
  preset: `jest-expo/${platform}`,
  testMatch: ['<rootDir>/tests/{phones,lives}/*.test.tsx'],
  // Real calls and sockets need Node's own builds of these.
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
// A zone without a name: its times end in "GMT+1", which an iPhone cuts short.
if (suite === 'phones') process.env.TZ = 'Africa/Lagos';

module.exports = {
  projects: SUITES[suite],
  // A worker that has held the whole app a few times is slow, also to end.
  workerIdleMemoryLimit: suite === 'phones' && !process.env.LIVES ? '300MB' : undefined,
  // Each worker has a browser beside it, often with two windows.
  ...(suite === 'browser' && {maxWorkers: '50%'}),
  // A busy machine is slow, and on a fresh clone a test translates the modules that it loads.
  // Neither is a fault of the app. What a test waits for has a shorter limit of its own.
  testTimeout: suite === 'unit' ? 180_000 : 600_000,
};
