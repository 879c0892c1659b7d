// Each start of the drawn app loads its modules anew, and Jest would look for each of them, and
// translate and compile it again. Here it does so once; and packages, which hold nothing of the app,
// stay loaded. React comes in its form for production: it does the same in less time.
const {default: Resolver} = require('jest-resolve');
const {default: Runtime} = require('jest-runtime');

function remember(owner, method, keyOf) {
  const results = new Map();
  const find = owner[method];
  owner[method] = function (...args) {
    const key = keyOf(...args);
    if (!results.has(key)) results.set(key, find.apply(this, args));
    return results.get(key);
  };
}

const importOf = (from, name) => `${from} ${name}`;
remember(Resolver.prototype, 'getMockModule', importOf);
remember(Resolver.prototype, 'resolveModule', importOf);
remember(Runtime.prototype, 'unstable_shouldLoadAsEsm', path => path);
remember(Runtime.prototype, 'transformFile', path => path);

const {resolveModule} = Resolver.prototype;
const REACT = /\/node_modules\/(react|react-test-renderer|react-redux|reselect|scheduler)\//;

Resolver.prototype.resolveModule = function (from, name, options) {
  const isChoice = REACT.test(from) && /\.development\.c?js$/.test(name);
  const chosen = name.replace('.development.js', '.production.js');
  const wanted = chosen.replace('.development.cjs', '.production.min.cjs');
  return resolveModule.call(this, from, isChoice ? wanted : name, options);
};

const {createScriptFromCode, resetModules} = Runtime.prototype;
const compiled = new Map();

Runtime.prototype.createScriptFromCode = function (code, path) {
  if (!compiled.has(path)) {
    const script = createScriptFromCode.call(this, code, path);
    const result = script.runInContext(this._environment.getVmContext());
    compiled.set(path, {runInContext: () => result});
  }
  return compiled.get(path);
};

Runtime.prototype.resetModules = function () {
  const registries = [this._moduleRegistry, this._mockRegistry];
  const kept = registries.map(modules =>
    [...modules].filter(([path]) => path.includes('/node_modules/')),
  );
  resetModules.call(this);
  registries.forEach((modules, i) => {
    for (const [path, module] of kept[i]) modules.set(path, module);
  });
};
