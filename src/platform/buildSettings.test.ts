import {transformSync} from '@babel/core';

jest.mock('expo/metro-config', () => ({
  getDefaultConfig: () => ({cacheStores: [new Map()], resolver: {assetExts: []}, transformer: {}}),
}));

/** Compiles a module as the bundler does for browsers. */
function translate(source: string) {
  const caller = {name: 'metro', platform: 'web'};
  const options = {filename: 'module.js', presets: ['babel-preset-expo'], caller};
  return {output: [{data: {code: transformSync(source, options)?.code}}]};
}

test('never caches the module with the build settings', async () => {
  jest.replaceProperty(process, 'env', {
    NODE_ENV: 'test',
    __ZELVAN_ENV__: 'prod',
    __ANDROID_PACKAGE__: 'com.zelvan.mobile',
    __IOS_BUNDLE_ID__: 'com.zelvan.iphone',
  });
  process.env.APP_MANIFEST = JSON.stringify(require('../../app.config').default);
  const [cache] = require('../../metro.config').cacheStores;
  const settings = translate('export const manifest = process.env.APP_MANIFEST;');
  const other = translate("export const isRelease = setting('__ZELVAN_ENV__') === 'prod';");
  await cache.set('settings', settings);
  await cache.set('other', other);
  expect(settings.output[0]?.data.code).toContain('com.zelvan.mobile');
  expect(await cache.get('settings')).toBeNull();
  expect(await cache.get('other')).toBe(other);
});
