// Imports point one way (see README.md), and no module reaches itself. Types may look up: they are
// gone when the app runs.
import {dirname} from 'node:path';
import {getModulesLoadedAtStart, imports} from './importGraph.mjs';

/**
 * The folders of `src`, from the ground up. A module imports from its own folder and from those
 * before it. Folders in one inner list see each other; the longest name that fits a path counts.
 */
const FOLDERS = [
  // The ground, which knows no feature.
  'platform',
  'core',
  'auth',
  'l10n',
  'ui',
  // Services, which know none either.
  'push',
  'analytics',
  'navigation',
  'verification',
  // Data, which knows no view.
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
  // Views.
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
  // The top, which knows everybody.
  'shell',
  'intro',
  'devtools',
  'app',
];

const foldersByLength = FOLDERS.flatMap((names, layer) =>
  [names].flat().map(name => ({name, height: layer})),
).sort((a, b) => b.name.length - a.name.length);
const getLayer = file => foldersByLength.find(({name}) => file.startsWith(`src/${name}/`))?.height;

const problems = [];

for (const [file, targets] of imports) {
  if (getLayer(file) === undefined) problems.push(`${file} stands in no folder of the list`);
  for (const target of targets) {
    if (getLayer(target) > getLayer(file)) problems.push(`${file} looks up to ${target}`);
    const isSameFolder = dirname(target) === dirname(file);
    const canImportScreens = ['app', 'devtools'].includes(file.split('/')[1]);
    if (/Screen\.tsx$/.test(target) && !isSameFolder && !canImportScreens) {
      problems.push(`${file} imports the screen ${target}; go there by its route`);
    }
  }
}

/** Screens that somebody can see who isn't signed in. */
const SIGNED_OUT_SCREENS = /^src\/(intro|shell\/update)\//;
for (const file of getModulesLoadedAtStart()) {
  if (/\wScreen\.tsx$/.test(file) && !SIGNED_OUT_SCREENS.test(file)) {
    problems.push(
      `The start loads the screen ${file}; only the list of screens may import it, and by name`,
    );
  }
}

const checkedFiles = new Set();
function findCycle(file, path) {
  if (path.includes(file)) {
    problems.push(`A cycle: ${[...path.slice(path.indexOf(file)), file].join(' > ')}`);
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
