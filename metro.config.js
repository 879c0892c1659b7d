const {relative} = require('node:path');
const {getDefaultConfig} = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The build's settings are inlined into one module, which always contains `__ZELVAN_ENV__`. Never
// read this module from the cache, because the settings may have changed. All other modules can
// stay cached.
const containsSettings = module => /__ZELVAN_ENV__\\?":/.test(module?.output?.[0]?.data.code);
config.cacheStores = config.cacheStores.map(store => ({
  get: async key => {
    const module = await store.get(key);
    return containsSettings(module) ? null : module;
  },
  set: (key, module) => store.set(key, module),
  clear: () => store.clear(),
}));

config.resolver.assetExts.push('riv');

const AS_ES_MODULE = {
  isESMImport: true,
  unstable_conditionsByPlatform: {},
  unstable_conditionNames: [],
};
const RESOLVER_OPTIONS = {
  // By default, phones get a slow legacy build of `immer`, and `@sentry/core` is bundled twice. Use
  // the ES modules of both packages instead.
  immer: AS_ES_MODULE,
  '@sentry/core': AS_ES_MODULE,
  // This folder's package.json has an invalid field `exports`. The bundler would warn about that,
  // and then ignore the field.
  'node-vibrant/browser': {unstable_enablePackageExports: false},
};
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest({...context, ...RESOLVER_OPTIONS[name]}, name, platform);

// Run a module only when one of its exports is first used. The first screen needs few modules.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
});

// Browser tests identify modules by path, to check which modules have run.
if (process.env.NAME_MODULES) {
  config.serializer.createModuleIdFactory = () => path => relative(__dirname, path);
}

module.exports = config;
