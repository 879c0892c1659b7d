import {execFileSync} from 'node:child_process';

const BROWSER_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function findOnPath() {
  for (const name of BROWSER_NAMES) {
    try {
      return execFileSync('sh', ['-c', `command -v ${name}`])
        .toString()
        .trim();
    } catch {
      // There is no browser with this name. Try the next name.
    }
  }
  return undefined;
}

/** Returns the path of a browser for tests: from `CHROMIUM`, from the PATH, or newly installed. */
export function findBrowser() {
  const found = process.env.CHROMIUM ?? findOnPath();
  if (found) return found;
  console.log('Installing a browser for the tests ...');
  const runCommand = (command, ...args) => execFileSync(command, args, {stdio: 'inherit'});
  if (process.platform === 'linux' && process.getuid?.() === 0) {
    runCommand('apt-get', 'update', '-qq');
    runCommand('apt-get', 'install', '-y', '-qq', 'chromium');
    return findOnPath();
  }
  runCommand('npx', 'playwright-core', 'install', 'chromium');
  return execFileSync(process.execPath, [
    '-p',
    "require('playwright-core').chromium.executablePath()",
  ])
    .toString()
    .trim();
}
