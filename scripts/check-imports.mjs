// Imports point one way (see README.md), and no module reaches itself. Types may look up: they are
// gone when the app runs.
import {existsSync, readdirSync, readFileSync} from 'node:fs';
import {dirname, join, normalize} from 'node:path';

/** Rooms that stand below the features, from the ground up. A room sees those below it. */
const FLOORS = ['platform', 'core', 'auth', 'l10n', 'ui'];
const FEATURES = FLOORS.length;
const TOP = FEATURES + 1;

const floorOf = file => {
  const room = file.split('/')[1];
  if (room === 'app') return TOP;
  const floor = FLOORS.indexOf(room);
  return floor === -1 ? FEATURES : floor;
};

const IMPORT = /^(?:import|export)\s+(?!type\b)([^'"]*?)\bfrom\s+'([^']+)'|^import\s+'([^']+)'/gm;
const bringsTypesOnly = clause =>
  /^\{[^}]*\}\s*$/.test(clause) &&
  clause
    .replace(/[{}]/g, '')
    .split(',')
    .filter(item => item.trim())
    .every(item => /^\s*type\s/.test(item));

function resolve(from, specifier) {
  if (!/^(#\/|\.)/.test(specifier)) return undefined;
  const path = specifier.startsWith('#/')
    ? join('src', specifier.slice(2))
    : normalize(join(dirname(from), specifier));
  return [path, `${path}.ts`, `${path}.tsx`].find(file => /\.tsx?$/.test(file) && existsSync(file));
}

const files = readdirSync('src', {recursive: true})
  .map(file => join('src', file))
  .filter(file => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file));
const problems = [];
const graph = new Map();

for (const file of files) {
  const targets = [];
  for (const [, clause = '', specifier, bare] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
    const target = resolve(file, specifier ?? bare);
    if (!target || bringsTypesOnly(clause)) continue;
    targets.push(target);
    if (floorOf(target) > floorOf(file)) problems.push(`${file} looks up to ${target}`);
    const isNeighbour = dirname(target) === dirname(file);
    const knowsScreens = ['app', 'devtools'].includes(file.split('/')[1]);
    if (/Screen\.tsx$/.test(target) && !isNeighbour && !knowsScreens) {
      problems.push(`${file} imports the screen ${target}; go there by its route`);
    }
  }
  graph.set(file, targets);
}

const done = new Set();
function findCycle(file, path) {
  if (path.includes(file)) {
    problems.push(`A cycle: ${[...path.slice(path.indexOf(file)), file].join(' > ')}`);
    return;
  }
  if (done.has(file)) return;
  for (const target of graph.get(file) ?? []) findCycle(target, [...path, file]);
  done.add(file);
}
for (const file of files) findCycle(file, []);

for (const problem of problems) console.error(problem);
console.log(`${files.length} modules, ${problems.length} problems with imports`);
process.exit(problems.length ? 1 : 0);
