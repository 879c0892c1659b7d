// Builds the app's script for all three targets, generates both native projects, and checks that
// they hold what the app relies on. The native projects are generated in a copy.
import {
  cpSync,
  existsSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {EXPORTED, expo, exportApp} from './exportApp';

const copy = mkdtempSync(join(tmpdir(), 'zelvan-build-'));
const project = [
  ...['app.config.ts', '.env.example', 'package.json', 'babel.config.js', 'metro.config.js'],
  ...['tsconfig.json', 'index.ts', 'src', 'public', 'packages', 'catalogs'],
];
const present = readdirSync('.');
for (const name of project.filter(entry => present.includes(entry))) {
  cpSync(name, join(copy, name), {recursive: true});
}
symlinkSync(join(process.cwd(), 'node_modules'), join(copy, 'node_modules'));

/** Only links of secure sites can open an app. */
const HOSTS = {
  _ZELVAN_DOMAIN_: 'https://zelvan.test',
  __DYNAMIC_LINK_DOMAIN__: 'https://go.zelvan.test',
};

const failures: string[] = [];
function check(what: string, isSo: boolean) {
  console.log(`${isSo ? '  ok' : 'FAIL'}  ${what}`);
  if (!isSo) failures.push(what);
}

try {
  exportApp('all');
  const scriptOf = (target: string, ending: string) => {
    const folder = join(EXPORTED, '_expo/static/js', target);
    const files = readdirSync(folder).filter(name => name.endsWith(ending));
    return files.map(name => readFileSync(join(folder, name), 'latin1')).join();
  };
  const REMOTE_CONTROL = 'zelvanRemoteControl';
  check('the web bundle, which tests can steer', scriptOf('web', '.js').includes(REMOTE_CONTROL));
  for (const target of ['ios', 'android']) {
    const script = scriptOf(target, '.hbc');
    check(`the ${target} bundle, which nothing can`, !!script && !script.includes(REMOTE_CONTROL));
  }

  expo(['prebuild', '--no-install'], HOSTS, copy);
  const manifest = readFileSync(join(copy, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
  const plist = readFileSync(join(copy, 'ios/ZELVAN/Info.plist'), 'utf8');
  check('Android opens the login redirect', manifest.includes('android:scheme="zelvan"'));
  check('iOS opens the login redirect', plist.includes('<string>zelvan</string>'));
  const entitlements = readFileSync(join(copy, 'ios/ZELVAN/ZELVAN.entitlements'), 'utf8');
  for (const host of Object.values(HOSTS).map(url => new URL(url).host)) {
    check(`Android opens links of ${host}`, manifest.includes(`android:host="${host}"`));
    check(`iOS opens links of ${host}`, entitlements.includes(`applinks:${host}`));
  }
  check('iOS may get pushes', entitlements.includes('aps-environment'));
  check(
    'iOS has the fonts',
    plist.includes('Play_400Regular.ttf') && plist.includes('Play_700Bold.ttf'),
  );
  const androidFont = join(copy, 'android/app/src/main/res/font/xml_play.xml');
  check('Android has the fonts', existsSync(androidFont));
  const braze = readFileSync(join(copy, 'android/app/src/main/res/values/braze.xml'), 'utf8');
  check('Android passes on pushes', braze.includes('.ExpoFirebaseMessagingService<'));
  check('Android opens tapped campaigns', braze.includes('push_deep_links_automatically">true'));
  check('Android may use the network', manifest.includes('android.permission.INTERNET'));
  check(
    'Android draws over no other app',
    /SYSTEM_ALERT_WINDOW" tools:node="remove"/.test(manifest),
  );
  check(
    'iOS starts upright',
    plist.includes('<string>UIInterfaceOrientationMaskPortrait</string>'),
  );
  check('iOS speaks other languages', plist.includes('CFBundleAllowMixedLocalizations'));
  check('iOS can turn', plist.includes('<string>UIInterfaceOrientationLandscapeLeft</string>'));
  check('Android can mirror the layout', manifest.includes('android:supportsRtl="true"'));
} finally {
  rmSync(copy, {recursive: true, force: true});
}
process.exit(failures.length ? 1 : 0);
