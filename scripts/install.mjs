import {execFileSync} from 'node:child_process';
import {existsSync, readFileSync, writeFileSync} from 'node:fs';

const DONE = 'node_modules/.installed';

/** Installs the packages that package-lock.json names, unless just those are installed already. */
export function installPackages() {
  const wanted = readFileSync('package-lock.json', 'utf8');
  if (existsSync(DONE) && readFileSync(DONE, 'utf8') === wanted) return;
  console.log('Installing packages ...');
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {stdio: 'inherit'});
  writeFileSync(DONE, wanted);
}
