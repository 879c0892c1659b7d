import {type Sandbox, startSandbox} from './sandbox';
import {AWKWARD, crowdIds, GAMES, HUBS, playerId, TEAMS} from './world/story';

let sandbox: Sandbox;
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

test('every button of the front page does something or says why not', async () => {
  const page = await (await fetch(sandbox.url)).text();
  const paths = [...page.matchAll(/<button value="(.+?)">/g)].map(([, path]) => path);
  expect(paths).toEqual(expect.arrayContaining(['find-match', 'notify', 'outage', 'end-login']));
  for (const path of paths) {
    const answer = await fetch(`${sandbox.url}/sandbox/${path}`, {method: 'POST'});
    const {message, errors} = await answer.json();
    expect([path, answer.status < 500, message ?? errors[0].message]).toEqual([
      path,
      true,
      expect.any(String),
    ]);
  }
});

test('a button acts for whoever is chosen, and on a tournament that they are still in', async () => {
  const {world, url} = sandbox;
  const press = async (path: string, nickname: string) => {
    const body = JSON.stringify({nickname});
    const headers = {'content-type': 'application/json'};
    return (await fetch(`${url}/sandbox/${path}`, {method: 'POST', headers, body})).json();
  };
  const heard = world.activities.of(world.demoPlayer.id).length;
  await press('notify', 'Mirelle');
  expect(world.activities.of(playerId('Mirelle'))).toHaveLength(1);
  expect(world.activities.of(world.demoPlayer.id)).toHaveLength(heard);

  const [latest] = world.tournaments.of(playerId('Mirelle'));
  expect((await press('tournaments/advance', 'Mirelle')).message).toMatch(/^Winter Cup/);
  Object.assign(latest?.entry ?? {}, {status: 'eliminated'});
  expect((await press('tournaments/advance', 'Mirelle')).message).toMatch(/^Ember Royale/);
});

test('a mail is shown with its code, whatever its address', async () => {
  const {accounts, demoPlayer} = sandbox.world;
  demoPlayer.email = '<b>@players.test';
  accounts.sendVerificationMail(demoPlayer);
  const news = await (await fetch(`${sandbox.url}/sandbox/news`)).text();
  expect(news).toContain('123456');
  expect(news).not.toContain('<b>');
});

test('whoever the story names exists, and every picture is there but the broken one', async () => {
  const {world} = sandbox;
  const {memberIds, crowd} = HUBS.openLeague;
  const names = [...memberIds, ...crowdIds(crowd)].map(id => world.player(id).nickname);
  expect(new Set(names).size).toBe(2000);

  const {pictures} = world;
  const addresses = [
    ...[world.demoPlayer.avatar, pictures.crest(TEAMS.aurora), pictures.cover(HUBS.evening)],
    ...[
      pictures.gameArt(GAMES.drift),
      pictures.gameIcon(GAMES.ember),
      pictures.map('Freight Yard'),
    ],
    ...[pictures.photo('a/b'), world.playerNamed(AWKWARD.brokenPicture).avatar],
  ];
  const statuses = await Promise.all(addresses.map(async url => (await fetch(url)).status));
  expect(statuses).toEqual([200, 200, 200, 200, 200, 200, 200, 404]);
});

test('a path with an empty segment leads nowhere, as at a gateway', async () => {
  const statusOf = async (path: string) => (await fetch(sandbox.url + path)).status;
  expect(await statusOf('/time')).toBe(200);
  expect([await statusOf('//time'), await statusOf('/users//v1/sessions/me')]).toEqual([404, 404]);
});
