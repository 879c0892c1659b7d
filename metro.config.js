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

// By default, phones get a slow legacy build of `immer`, and `@sentry/core` is bundled twice. Use
// the ES modules of both packages instead.
const AS_ES_MODULE = /^(immer|@sentry\/core)$/;
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    AS_ES_MODULE.test(name)
      ? {
          ...context,
          isESMImport: true,
          unstable_conditionsByPlatform: {},
          unstable_conditionNames: [],
        }
      : context,
    name,
    platform,
  );

// Run a module only when one of its exports is first used. The first screen needs few modules.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
});

// Browser tests identify modules by path, to check which modules have run.
if (process.env.NAME_MODULES) {
  config.serializer.createModuleIdFactory = () => path => relative(__dirname, path);
}

module.exports = config;
