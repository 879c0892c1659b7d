import {spawn} from 'node:child_process';
import {once} from 'node:events';
import {existsSync} from 'node:fs';
import type {Page} from 'playwright-core';
import {getLoadedModules, MODULE_PROBE} from './probes';
import {openApp, openAppAs, openMenu, sandbox, seeButton, signIn} from './setup';

/** Large modules. The first screens of the five tabs need only the first three. */
const HEAVY_MODULES = [
  'src/ui/emoji/emojiSets.ts',
  'src/chat/connection/stanzas/rootConvertor.ts',
  'node_modules/@shopify/flash-list/',
  'src/ui/media/countryFlags.ts',
  'src/l10n/countryList.ts',
  'src/ui/upload/',
  'src/devtools/',
  'src/stats/graph/',
  'node_modules/@rive-app/',
];

async function getLoadedSummary(page: Page) {
  const paths = await getLoadedModules(page);
  const names = (pattern: RegExp) => paths.flatMap(path => pattern.exec(path)?.[1] ?? []).sort();
  return {
    screens: names(/^src\/.*\/(\w+)Screens?\.tsx$/),
    heavy: HEAVY_MODULES.filter(heavy => paths.some(path => path.startsWith(heavy))),
    catalogs: names(/^catalogs\/(.+)\.json$/),
    hasFewPictures: names(/^src\/assets\/(.+)/).length < 10,
  };
}

test('the login page loads no features, and the tabs load only their first screens and one language', async () => {
  expect(HEAVY_MODULES.filter(path => !existsSync(path))).toEqual([]);
  const page = await openApp('/', {initScript: MODULE_PROBE});
  await seeButton(page, 'Login');
  expect(await getLoadedSummary(page)).toEqual({
    screens: ['Intro', 'Login'],
    heavy: [],
    catalogs: ['en'],
    hasFewPictures: true,
  });

  sandbox.world.getPlayerByNickname('Jun').settings.language = 'de';
  const signedIn = await openApp('/', {signedInAs: 'Jun', initScript: MODULE_PROBE});
  // All five tabs are mounted at the start. The rows of the chats and the feed load last.
  await signedIn.getByTestId('chat').first().waitFor();
  await signedIn.getByTestId('post').first().waitFor();
  expect(await getLoadedSummary(signedIn)).toMatchObject({
    screens: ['Chats', 'Friends', 'GameLibrary', 'Home', 'Menu'],
    heavy: HEAVY_MODULES.slice(0, 3),
    catalogs: ['de', 'en'],
  });
});

test('a tab loads its pictures only after it was opened', async () => {
  const page = await openAppAs();
  const post = page.getByTestId('post').first();
  await page.getByTestId('chat').first().waitFor();
  await post.waitFor();

  await page.getByRole('tab', {name: 'Home'}).click();
  await post.locator('img[src^="http"]').first().waitFor();
  const otherTabs = await page.getByTestId('coveredTab').all();
  // The app starts with the games tab, so that tab also has pictures.
  const [chats, , friends, menu] = await Promise.all(
    otherTabs.map(tab => tab.locator('img[src^="http"]').count()),
  );
  expect({chats, friends, menu}).toEqual({chats: 0, friends: 0, menu: 0});
});

/** Runs what the development server makes a page run after an edit of src/app/startApp.ts. */
const EDIT = `{
  const ids = ['index.ts', 'src/app/InitProvider.tsx', 'src/app/startApp.ts'].map(
    path => [...__r.getModules()].find(([, {verboseName}]) => verboseName === path)[0],
  );
  __accept(ids[2], undefined, undefined, {[ids[2]]: [ids[1]], [ids[1]]: [ids[0]], [ids[0]]: []});
}`;

test('`npm start` prints addresses and a nickname that work', async () => {
  // Leave out the variables that Jest sets. Otherwise, the bundler would assume a test environment.
  const {NODE_ENV: _mode, JEST_WORKER_ID: _worker, ...inherited} = process.env;
  // Don't use the default ports, because this browser redirects them to the exported app.
  const ports = {APP_PORT: '8191', SANDBOX_PORT: '4691'};
  // A developer's .env may contain SANDBOX_HOST, which allows only the usual ports.
  const env = {...ports, EXPO_NO_DOTENV: '1', ...inherited};
  const server = spawn(process.execPath, ['scripts/start.mjs'], {
    env: env as unknown as NodeJS.ProcessEnv,
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const serverExit = once(server, 'exit');
  try {
    const [, sandboxPage = '', nickname = '', app] = await new Promise<string[]>(
      (resolve, reject) => {
        let output = '';
        server.stdout.on('data', data => {
          output += data;
          const match = /Open: +(\S+).*nickname "(\w+)".*App only: +(\S+)/s.exec(output);
          if (match) resolve(match);
        });
        void serverExit.then(() => reject(new Error(`npm start has exited:\n${output}`)));
      },
    );
    expect(await (await fetch(sandboxPage)).text()).toContain(`${app}/phone.html`);
    const page = await openApp(app);
    await signIn(page, nickname);
    await openMenu(page);
    await seeButton(page, 'Logout');

    // The edit must reload the page. Otherwise, a second app would run next to the first one.
    await Promise.all([page.waitForEvent('load'), page.evaluate(EDIT)]);
    await openMenu(page);
    await page.close();
  } finally {
    server.kill();
    await serverExit;
  }
});
