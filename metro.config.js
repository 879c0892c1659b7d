const {relative} = require('node:path');
const {getDefaultConfig} = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The build's settings are written into one module, and every build names its platform there. It is
// never taken from the cache, so that all others can be, whatever the settings are.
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

// By themselves phones get immer's slow build for old engines, and the reporter's core twice.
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

// A module runs when something of it is first used: the first screen needs few of them.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
});

// In the build that tests walk a module is known by its path, so that they can tell what has run.
if (process.env.NAME_MODULES) {
  config.serializer.createModuleIdFactory = () => path => relative(__dirname, path);
}

module.exports = config;
