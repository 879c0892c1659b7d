// Imports point one way (see README.md), and no module reaches itself. Types may look up: they are
// gone when the app runs.
import {dirname} from 'node:path';
import {imports, loadedAtStart} from './importGraph.mjs';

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

const problems = [];

for (const [file, targets] of imports) {
  for (const target of targets) {
    if (floorOf(target) > floorOf(file)) problems.push(`${file} looks up to ${target}`);
    const isNeighbour = dirname(target) === dirname(file);
    const knowsScreens = ['app', 'devtools'].includes(file.split('/')[1]);
    if (/Screen\.tsx$/.test(target) && !isNeighbour && !knowsScreens) {
      problems.push(`${file} imports the screen ${target}; go there by its route`);
    }
  }
}

/** Screens that somebody can see who isn't signed in. */
const FIRST_SCREENS = /^src\/(intro|shell\/update)\//;
for (const file of loadedAtStart()) {
  if (/\wScreen\.tsx$/.test(file) && !FIRST_SCREENS.test(file)) {
    problems.push(`The start loads the screen ${file}; require it where it is first shown`);
  }
}

const done = new Set();
function findCycle(file, path) {
  if (path.includes(file)) {
    problems.push(`A cycle: ${[...path.slice(path.indexOf(file)), file].join(' > ')}`);
    return;
  }
  if (done.has(file)) return;
  for (const target of imports.get(file) ?? []) findCycle(target, [...path, file]);
  done.add(file);
}
for (const file of imports.keys()) findCycle(file, []);

for (const problem of problems) console.error(problem);
console.log(`${imports.size} modules, ${problems.length} problems with imports`);
process.exit(problems.length ? 1 : 0);
