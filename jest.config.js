const expo = require('jest-expo/ios/jest-preset');

const aliases = {'^#/(.*)$': '<rootDir>/src/$1', '^#sandbox/(.*)$': '<rootDir>/sandbox/$1'};
const transform = {
  '\\.tsx?$': ['@swc/jest', {jsc: {target: 'es2023', transform: {react: {runtime: 'automatic'}}}}],
};

/** These come as modules only, which Jest has to translate first. */
const modules = 'react-intl|intl-messageformat|@formatjs|@react-navigation|pbf';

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
  setupFiles: ['<rootDir>/tests/setupNode.ts'],
  transform: {
    ...transform,
    '\\.js$': ['@swc/jest', {jsc: {target: 'es2023'}}],
    '\\.(png|jpg)$': '<rootDir>/tests/pictureTransform.js',
  },
  transformIgnorePatterns: [`/node_modules/(?!(${modules}|@xmpp|ltx))`],
};

/** What these packages offer to phones is in a form that Jest can't load. */
const loadable = Object.fromEntries(
  ['immer', 'react-redux'].map(name => [`^${name}$`, require.resolve(name)]),
);

/** Views, as a phone draws them. */
const views = {
  displayName: 'views',
  preset: 'jest-expo/ios',
  testMatch: ['<rootDir>/src/**/*.test.tsx'],
  moduleNameMapper: {...aliases, ...loadable},
  // As the preset has it, and with React Compiler, as in the app.
  transform: {
    '\\.[jt]sx?$': [
      'babel-jest',
      {caller: {name: 'metro', bundler: 'jest', platform: 'ios', supportsReactCompiler: true}},
    ],
  },
  resolver: 'react-native-worklets/jest/resolver',
  transformIgnorePatterns: expo.transformIgnorePatterns.map(pattern =>
    pattern.replace('react-native|', `react-native|${modules}|`),
  ),
  setupFiles: ['react-native-gesture-handler/jestSetup', '<rootDir>/tests/setupViews.ts'],
};

/** The roads that a player walks, in a browser against `npm start`. */
const browser = {
  displayName: 'browser',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  moduleNameMapper: aliases,
  globalSetup: '<rootDir>/e2e/start.ts',
  globalTeardown: '<rootDir>/e2e/stop.ts',
  transform,
};

module.exports = {
  projects: process.env.BROWSER_TESTS ? [browser] : [node, views],
  // A busy machine is slow, which is no fault of the app.
  testTimeout: process.env.BROWSER_TESTS ? 300_000 : 30_000,
};
