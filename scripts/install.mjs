import {execFileSync} from 'node:child_process';
import {existsSync, readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';

const MARKER_FILE = 'node_modules/.installed';

/** What an installation is made of. npm tells of a Node.js that doesn't fit, so that counts too. */
function describeInstallation() {
  const patches = readdirSync('patches').map(name => join('patches', name));
  const files = ['package-lock.json', ...patches].map(path => readFileSync(path, 'utf8'));
  return [process.version, ...files].join('\n');
}

/** Installs the packages that package-lock.json names, unless just those are installed already. */
export function installPackages() {
  if (existsSync(MARKER_FILE) && readFileSync(MARKER_FILE, 'utf8') === describeInstallation())
    return;
  console.log('Installing packages ...');
  try {
    execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {stdio: 'inherit'});
  } catch {
    // npm has said why.
    process.exit(1);
  }
}

/** Told by npm after every installation, also one by hand. */
export const saveInstallationMarker = () => writeFileSync(MARKER_FILE, describeInstallation());
