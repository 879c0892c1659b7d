// What each module of the app imports as it loads. Types are gone by then, and what a function
// requires comes later.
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

/** The modules that each module imports. */
export const imports = new Map(
  readdirSync('src', {recursive: true})
    .map(file => join('src', file))
    .filter(file => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file))
    .map(file => [file, getImports(file)]),
);

/** The list of screens uses each only when it is shown. The bundler waits for that if it is named. */
function getLoadedImports(file) {
  if (file !== 'src/app/screens.ts') return imports.get(file) ?? [];
  return [...readFileSync(file, 'utf8').matchAll(IMPORT)]
    .filter(([, clause = '']) => !clause.startsWith('{'))
    .map(([, , specifier, sideEffectImport]) => resolveImport(file, specifier ?? sideEffectImport));
}

/** Everything that runs before the first screen is there. */
export function getModulesLoadedAtStart() {
  const loaded = new Set(['src/app/startApp.ts']);
  // A set goes on to what is added on the way.
  for (const file of loaded) for (const target of getLoadedImports(file)) loaded.add(target);
  return [...loaded];
}
