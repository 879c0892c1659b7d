// Speeds up simulations of the rendered app. Each start of the app loads all its modules again, and
// Jest would find, transform and compile every module each time. Here, Jest does this only once.
// Modules in node_modules stay loaded, because they contain no state of the app. React's production
// build replaces its development build, because it is faster.
const {default: Resolver} = require('jest-resolve');
const {default: Runtime} = require('jest-runtime');

function cacheResults(owner, method, getKey) {
  const results = new Map();
  const find = owner[method];
  owner[method] = function (...args) {
    const key = getKey(...args);
    if (!results.has(key)) results.set(key, find.apply(this, args));
    return results.get(key);
  };
}

const getImportKey = (from, name) => `${from} ${name}`;
cacheResults(Resolver.prototype, 'getMockModule', getImportKey);
cacheResults(Resolver.prototype, 'resolveModule', getImportKey);
cacheResults(Runtime.prototype, 'unstable_shouldLoadAsEsm', path => path);
cacheResults(Runtime.prototype, 'transformFile', path => path);

const {resolveModule} = Resolver.prototype;
const REACT = /\/node_modules\/(react|react-test-renderer|react-redux|reselect|scheduler)\//;

Resolver.prototype.resolveModule = function (from, name, options) {
  const isReactDevelopmentBuild = REACT.test(from) && /\.development\.c?js$/.test(name);
  const productionName = name.replace('.development.js', '.production.js');
  const productionPath = productionName.replace('.development.cjs', '.production.min.cjs');
  return resolveModule.call(this, from, isReactDevelopmentBuild ? productionPath : name, options);
};

const {
  createScriptFromCode,
  resetModules,
  _createRequireImplementation: createRequire,
} = Runtime.prototype;
const compiled = new Map();

Runtime.prototype.createScriptFromCode = function (code, path) {
  if (!compiled.has(path)) {
    const script = createScriptFromCode.call(this, code, path);
    const result = script.runInContext(this._environment.getVmContext());
    compiled.set(path, {runInContext: () => result});
  }
  return compiled.get(path);
};

/** The modules that an app has loaded. Modules in node_modules are shared by all apps. */
class Registry extends Map {
  constructor(packages = new Map()) {
    super();
    this.packages = packages;
  }
}
for (const name of ['get', 'has', 'set', 'delete']) {
  Registry.prototype[name] = function (path, ...args) {
    const registry = path.includes('/node_modules/') ? this.packages : this;
    return Map.prototype[name].call(registry, path, ...args);
  };
}

/**
 * Whether no app has started yet. Modules from this time, above all mocks, are used by every app,
 * so their `require` must return the modules of the current app.
 */
let isBeforeApps = true;

Runtime.prototype.resetModules = function () {
  isBeforeApps = !this._moduleRegistry.packages;
  for (const name of ['_moduleRegistry', '_mockRegistry']) {
    this[name] = new Registry(this[name].packages);
  }
  resetModules.call(this);
};

/**
 * Makes `require` always return modules of the app that calls it. A previous app may still be
 * running and load more modules.
 */
Runtime.prototype._createRequireImplementation = function (...args) {
  const load = createRequire.apply(this, args);
  if (isBeforeApps) return load;
  const ownRegistries = [this._moduleRegistry, this._mockRegistry];
  const loadFromOwnRegistry = name => {
    const currentRegistries = [this._moduleRegistry, this._mockRegistry];
    [this._moduleRegistry, this._mockRegistry] = ownRegistries;
    try {
      return load(name);
    } finally {
      [this._moduleRegistry, this._mockRegistry] = currentRegistries;
    }
  };
  return Object.assign(loadFromOwnRegistry, load);
};
