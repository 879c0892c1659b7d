/*
 * Checks a running sandbox both from outside, with HTTP requests, and from inside, through its
 * world object. Hooks start a sandbox before a test and afterwards close the one that the shared
 * variable holds. A test that needs other options therefore closes the first sandbox itself and
 * stores its own in the variable. Several tests change the world directly and look for the effect
 * in a page, or send a request and look for the effect in the world.
 */
import {HTML} from './html';
import {type Sandbox, startSandbox} from './sandbox';
import {createSeededMessages} from './world/chatSeed';
import {getRules, getRulesId} from './world/rules';
import {
  EDGE_CASE_PLAYERS,
  GAMES,
  getCrowdIds,
  getPlayerId,
  HUBS,
  ORGANIZERS,
  TEAMS,
} from './world/story';

let sandbox: Sandbox;
beforeEach(async () => {
  // No fixed port is given, so the tests don't collide with a sandbox that already runs on this
  // machine.
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

test.each(['demo', 'newcomer'] as const)(
  'for %s, every button of the front page shows a result or an error message',
  async nickname => {
    const page = await (await fetch(sandbox.url)).text();
    // Finds a button only if `value` is the first attribute of its tag, so the page's markup has
    // to keep this form for the button to be tested.
    const paths = [...page.matchAll(/<button value="(.+?)">/g)].map(([, path]) => path);
    // Guards the loop below, which would pass without checking anything if the list were empty.
    expect(paths).toEqual(expect.arrayContaining(['find-match', 'notify', 'outage', 'end-login']));
    for (const path of paths) {
      // The requests run one after another against one world, so a button also meets the state
      // that earlier buttons left behind.
      const response = await fetch(`${sandbox.url}/sandbox/${path}`, {
        method: 'POST',
        headers: {'Content-Type': 'application/json'},
        body: JSON.stringify({playerId: getPlayerId(nickname)}),
      });
      // A failed command has no `message` but an `errors` list. An HttpError created without a
      // text repeats its code there, such as "forbidden", which has no space and fails the test.
      const {message, errors} = await response.json();
      // Unlike an error code, a message contains spaces.
      expect([path, response.status < 500, message ?? errors[0].message]).toEqual([
        path,
        true,
        expect.stringContaining(' '),
      ]);
    }
  },
);

test('the front page embeds the app, except at a network address, where browsers would block it', async () => {
  await sandbox.close();
  sandbox = await startSandbox({appUrl: 'http://localhost:8081'});
  const loadPage = async (host: string) =>
    (await fetch(sandbox.url.replace('localhost', host))).text();
  expect(await loadPage('localhost')).toContain('"http://localhost:8081/phone.html"');
  const networkPage = await loadPage('127.0.0.1');
  expect(networkPage).not.toContain('<iframe');
  expect(networkPage).toContain('Move my match on');
});

test('a sign-in selects the player on the front page of this sandbox, but not of another', async () => {
  await sandbox.close();
  sandbox = await startSandbox({clients: {web: 'http://localhost:8081'}});
  // The redirect isn't followed, because the cookie is set on the login's own response and would
  // be missing from the page after it.
  const response = await fetch(`${sandbox.url}/login`, {
    method: 'POST',
    body: new URLSearchParams({nickname: 'Mirelle', password: 'demo', client_id: 'web'}),
    redirect: 'manual',
  });
  // Browsers send cookies to all ports of a host.
  const cookie = `player${new URL(sandbox.url).port}=${getPlayerId('Mirelle')};`;
  // The semicolon at the end of the expected text makes sure that the player's id is complete, and
  // not just the start of a longer value.
  expect(response.headers.get('Set-Cookie')).toContain(cookie);
});

test('buttons act for the selected player, in a tournament from which they are not eliminated', async () => {
  const {world, url} = sandbox;
  const pressButton = async (path: string, nickname: string) => {
    const body = JSON.stringify({nickname});
    const headers = {'content-type': 'application/json'};
    return (await fetch(`${url}/sandbox/${path}`, {method: 'POST', headers, body})).json();
  };
  // Counted before the button is pressed, so the last check holds however many activities the demo
  // player starts with.
  const previousCount = world.activities.getActivities(world.demoPlayer.id).length;
  await pressButton('notify', 'Mirelle');
  expect(world.activities.getActivities(getPlayerId('Mirelle'))).toHaveLength(1);
  expect(world.activities.getActivities(world.demoPlayer.id)).toHaveLength(previousCount);

  const [latest] = world.tournaments.getPlayerEntries(getPlayerId('Mirelle'));
  expect((await pressButton('tournaments/advance', 'Mirelle')).message).toMatch(/^Winter Cup/);
  // Changes the world's own entry in place. The next press then has to skip the Winter Cup and
  // pick another tournament.
  Object.assign(latest?.entry ?? {}, {status: 'eliminated'});
  expect((await pressButton('tournaments/advance', 'Mirelle')).message).toMatch(/^Ember Royale/);
});

test('the front page shows sent emails with their code, and escapes the address', async () => {
  const {accounts, demoPlayer} = sandbox.world;
  demoPlayer.email = '<b>@players.test';
  accounts.sendVerificationMail(demoPlayer);
  const news = await (await fetch(`${sandbox.url}/sandbox/news`)).text();
  expect(news).toContain('123456');
  expect(news).not.toContain('<b>');
});

test('all players of a large hub exist, and all pictures except for the broken one load', async () => {
  const {world} = sandbox;
  const {memberIds, crowd} = HUBS.openLeague;
  const names = [...memberIds, ...getCrowdIds(crowd)].map(id => world.getPlayer(id).nickname);
  // The set drops duplicates, so 2000 means that this many different nicknames exist, not just
  // that many ids.
  expect(new Set(names).size).toBe(2000);

  const {pictures} = world;
  const urls = [
    ...[
      world.demoPlayer.avatar,
      pictures.getCrestUrl(TEAMS.aurora),
      pictures.getCoverUrl(HUBS.evening),
    ],
    ...[
      pictures.getGameArtUrl(GAMES.drift),
      pictures.getGameIconUrl(GAMES.pubgMobile),
      pictures.getMapUrl('Freight Yard'),
    ],
    ...[
      pictures.getPhotoUrl('a/b'),
      world.getPlayerByNickname(EDGE_CASE_PLAYERS.brokenPicture).avatar,
    ],
  ];
  // `Promise.all` keeps the order of `urls`, so the single 404 belongs to the last entry, the
  // broken picture.
  const statuses = await Promise.all(urls.map(async url => (await fetch(url)).status));
  expect(statuses).toEqual([200, 200, 200, 200, 200, 200, 200, 404]);
});

test('links that leave the app lead to a page with a link to the app', async () => {
  const {world, url} = sandbox;
  const {feed, players, gameAccounts, demoPlayer} = world;
  const posts = feed.allItems.map(({body, references}) => [body, references]);
  const games = gameAccounts.getGames(demoPlayer);
  const rules = getRules(getRulesId(ORGANIZERS.zelvan.id), url);
  const seed = JSON.stringify([
    posts,
    createSeededMessages(world),
    [...players.values()],
    games,
    rules,
  ]);
  const isPage = (link: string) => !/\/pictures\//.test(link);
  // The links are inside JSON text, where a quote or line break in a post appears as a backslash
  // sequence. Stopping at a backslash or quote keeps these out of the link.
  const seededLinks = seed.match(/https?:\/\/[^\s"\\]+/g)?.filter(isPage) ?? [];
  expect(seededLinks.length).toBeGreaterThan(10);
  // The app creates these links by itself.
  const paths = [
    ...['en/user/1/Jun/posts/2', 'de/organizer/1/A%20B/posts/2', 'en/missions/1', 'en/hub/1/Name'],
    ...['en/shop/pubgmobile', 'en/upgrade', 'en/settings/drops', 'help/hc/en-us/requests/new'],
    ...['survey', 'company/privacy/'],
  ];
  for (const link of new Set([...seededLinks, ...paths.map(path => `${url}/${path}`)])) {
    const response = await fetch(link);
    // The link is part of the comparison so that a failure shows which one is wrong.
    expect([link, response.headers.get('Content-Type')]).toEqual([link, HTML['Content-Type']]);
    expect(await response.text()).toContain('>Open the app</a>');
  }
});

test('a path with an empty segment returns a 404', async () => {
  const getStatus = async (path: string) => (await fetch(sandbox.url + path)).status;
  expect(await getStatus('/time')).toBe(200);
  // "//time" loses one slash and splits into an empty segment and "time", which is one segment
  // more than the route "/time" has. In the second path, the empty segment can't fill a parameter
  // such as ":id".
  expect([await getStatus('//time'), await getStatus('/users//v1/sessions/me')]).toEqual([
    404, 404,
  ]);
});
