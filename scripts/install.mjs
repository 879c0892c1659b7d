import {spawn} from 'node:child_process';
import {once} from 'node:events';
import {existsSync, readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';

const MARKER_FILE = 'node_modules/.installed';
const END_SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'];

/**
 * Describes everything that an installation depends on. This includes the Node.js version, because
 * npm warns during the installation if a package doesn't support that version.
 */
function describeInstallation() {
  const patches = readdirSync('patches').map(name => join('patches', name));
  const files = ['package-lock.json', ...patches].map(path => readFileSync(path, 'utf8'));
  return [process.version, ...files].join('\n');
}

/** Installs the packages of package-lock.json, unless they are already installed. */
export async function installPackages() {
  if (existsSync(MARKER_FILE) && readFileSync(MARKER_FILE, 'utf8') === describeInstallation())
    return;
  console.log('Installing packages ...');
  const npm = spawn('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
  });
  // After Ctrl+C, npm would continue in the background. It can be killed safely, because the next
  // start repeats an incomplete installation.
  const stop = () => {
    npm.kill('SIGKILL');
    process.exit(1);
  };
  for (const signal of END_SIGNALS) process.on(signal, stop);
  const [exitCode] = await once(npm, 'exit');
  for (const signal of END_SIGNALS) process.off(signal, stop);
  // npm has already printed the error.
  if (exitCode !== 0) process.exit(1);
}

/** Runs after every installation by npm, so that manual installations are recognized too. */
export const saveInstallationMarker = () => writeFileSync(MARKER_FILE, describeInstallation());
