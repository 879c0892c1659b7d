// Checks that modules import only from their own or a lower layer (see README.md), and that there
// are no import cycles. Type imports are allowed everywhere, because they don't exist at runtime.
import {dirname} from 'node:path';
import {getModulesLoadedAtStart, imports} from './importGraph.mjs';

/**
 * The folders of `src`, from the lowest layer to the highest. A module may import from its own
 * folder and from lower layers, which come first in this list. If several folders match a path,
 * the longest name counts.
 */
const FOLDERS = [
  // The lowest layers, which import no feature.
  'platform',
  'core',
  'auth',
  'l10n',
  'ui',
  // Services that all features share. They import no feature either.
  'push',
  'analytics',
  'navigation',
  'verification',
  // The features' data, which imports no views.
  'games/data',
  'embeds/data',
  'users/data',
  'teams/data',
  'missions/data',
  'matchmaking/data',
  'hubs/data',
  'tournaments/data',
  'stats/data',
  'chat/state',
  'chat/connection',
  'feed/data',
  // The features' views.
  'matchmaking',
  'embeds',
  'games/accounts',
  'chat/screens',
  'feed',
  'users',
  'teams',
  'stats',
  'matchroom',
  'hubs',
  'tournaments',
  'invitations',
  'missions',
  'games',
  'settings',
  // The highest layers, which may import every feature.
  'shell',
  'intro',
  'devtools',
  'app',
];

const foldersByLength = FOLDERS.map((name, height) => ({name, height})).sort(
  (a, b) => b.name.length - a.name.length,
);
const getLayer = file => foldersByLength.find(({name}) => file.startsWith(`src/${name}/`))?.height;

const problems = [];

for (const [file, targets] of imports) {
  if (getLayer(file) === undefined) problems.push(`${file} is in no folder of FOLDERS`);
  for (const target of targets) {
    if (getLayer(target) > getLayer(file))
      problems.push(`${file} imports ${target} from a higher layer`);
    const isSameFolder = dirname(target) === dirname(file);
    const canImportScreens = ['app', 'devtools'].includes(file.split('/')[1]);
    if (/Screen\.tsx$/.test(target) && !isSameFolder && !canImportScreens) {
      problems.push(`${file} imports the screen ${target}. Navigate to its route instead`);
    }
  }
}

/** Screens that players see before they sign in. The app may load these screens at its start. */
const SIGNED_OUT_SCREENS = /^src\/(intro|shell\/update)\//;
for (const file of getModulesLoadedAtStart()) {
  if (/\wScreen\.tsx$/.test(file) && !SIGNED_OUT_SCREENS.test(file)) {
    problems.push(
      `The app loads ${file} at its start. Only src/app/screens.ts may import screens, by name`,
    );
  }
}

const checkedFiles = new Set();
function findCycle(file, path) {
  if (path.includes(file)) {
    problems.push(`Import cycle: ${[...path.slice(path.indexOf(file)), file].join(' > ')}`);
    return;
  }
  if (checkedFiles.has(file)) return;
  for (const target of imports.get(file) ?? []) findCycle(target, [...path, file]);
  checkedFiles.add(file);
}
for (const file of imports.keys()) findCycle(file, []);

for (const problem of problems) console.error(problem);
console.log(`${imports.size} modules, ${problems.length} problems with imports`);
process.exit(problems.length ? 1 : 0);
