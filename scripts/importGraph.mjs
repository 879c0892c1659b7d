// Finds the imports of each module in `src` that run when the module loads. Type imports don't
// exist at runtime, and `require` calls inside functions run later, so neither is included.
import {existsSync, readdirSync, readFileSync} from 'node:fs';
import {dirname, join, normalize} from 'node:path';

const IMPORT = /^(?:import|export)\s+(?!type\b)([^'"]*?)\bfrom\s+'([^']+)'|^import\s+'([^']+)'/gm;
const importsOnlyTypes = clause =>
  /^\{[^}]*\}\s*$/.test(clause) &&
  clause
    .replace(/[{}]/g, '')
    .split(',')
    .filter(item => item.trim())
    .every(item => /^\s*type\s/.test(item));

function resolveImport(from, specifier) {
  if (!/^(#\/|\.)/.test(specifier)) return undefined;
  const path = specifier.startsWith('#/')
    ? join('src', specifier.slice(2))
    : normalize(join(dirname(from), specifier));
  return [path, `${path}.ts`, `${path}.tsx`].find(file => /\.tsx?$/.test(file) && existsSync(file));
}

function getImports(file) {
  return [...readFileSync(file, 'utf8').matchAll(IMPORT)]
    .filter(([, clause = '']) => !importsOnlyTypes(clause))
    .map(([, , specifier, sideEffectImport]) => resolveImport(file, specifier ?? sideEffectImport))
    .filter(Boolean);
}

/** The paths of the modules that each module imports, by the path of the importing module. */
export const imports = new Map(
  readdirSync('src', {recursive: true})
    .map(file => join('src', file))
    .filter(file => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file))
    .map(file => [file, getImports(file)]),
);

/**
 * Returns the imports that run as soon as a module loads. The bundler delays a named import until
 * its first use, and `screens.ts` uses each screen only when that screen is shown.
 */
function getLoadedImports(file) {
  if (file !== 'src/app/screens.ts') return imports.get(file) ?? [];
  return [...readFileSync(file, 'utf8').matchAll(IMPORT)]
    .filter(([, clause = '']) => !clause.startsWith('{'))
    .map(([, , specifier, sideEffectImport]) => resolveImport(file, specifier ?? sideEffectImport));
}

/** Returns all modules that run before the first screen appears. */
export function getModulesLoadedAtStart() {
  const loaded = new Set(['src/app/startApp.ts']);
  // The loop also visits modules that are added to the set while the loop is running.
  for (const file of loaded) for (const target of getLoadedImports(file)) loaded.add(target);
  return [...loaded];
}
