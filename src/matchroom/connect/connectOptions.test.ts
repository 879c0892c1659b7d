// biome-ignore-all lint/suspicious/noTemplateCurlyInString: the tested links contain placeholders
import type {RootState} from '#/app/rootReducer';
import type {GameMatchroom} from '#/games/data/config/types';
import type {ClientCustom} from '#/matchmaking/data/match/types';
import {
  type ConnectOptions,
  extractConnectOptions,
  selectMobileMatchConnectOptions,
} from './connectOptions';
import {fillTemplate} from './fillTemplate';

/**
 * The dot in `cs.2` matters: for `user.games[game].id`, the value of `game` must stay one key, so
 * the path is read as `user`, `games`, `cs.2`, `id` and gives 7. The value of `loop` looks like a
 * path in brackets, but must not be resolved again.
 */
const data = {
  server: {address: '192.0.2.1:27015'},
  maps: 'dust,?mill',
  user: {nickname: 'a&b#c/d', games: {'cs.2': {id: 7}}},
  game: 'cs.2',
  names: {first: 'game'},
  link: 'game://join?x=1',
  loop: '[loop]',
  broken: '\uD83D',
};

// Values after the start of a link are encoded, except for ":" and ",", so `dust,?mill` becomes
// `dust,%3Fmill`. `link` stands at offset 0 and keeps its "?" and "=". Unknown paths, objects,
// inherited properties and unclosed brackets give an empty text. The lone surrogate in `broken`
// would make `encodeURIComponent` throw, so it is replaced with U+FFFD first.
test.each([
  ['game://play', 'game://play'],
  ['game://?n=${user.nickname}&x=${nothing.here}', 'game://?n=a%26b%23c%2Fd&x='],
  ['steam://connect/${server.address}', 'steam://connect/192.0.2.1:27015'],
  ['game://play?maps=${maps}', 'game://play?maps=dust,%3Fmill'],
  ['game://${user.games[game].id}', 'game://7'],
  ['game://${user.games[nothing].id}', 'game://'],
  ['${link}&n=${game}', 'game://join?x=1&n=cs.2'],
  ['game://${user[loop]}${user.constructor.name}${user}${user[game}', 'game://'],
  ['game://${broken}', 'game://%EF%BF%BD'],
])('fills in %s as %s', (url, filled) => {
  expect(fillTemplate(url, data)).toBe(filled);
});

const server = {ip: '192.0.2.1', port: '27015'};

// The port is a text, so it must be converted before 1 is added: 27015 becomes 27016, not 270151.
// Without a spectator link, the normal link is used for spectators, too. `lobbyName` takes
// precedence over `CHALLENGE_NAME`.
test.each<[GameMatchroom, ClientCustom, ConnectOptions]>([
  [
    {serverConnectData: true, steamConnectLink: 's://'},
    {server},
    {
      consoleCommand: 'connect 192.0.2.1:27015',
      deepLink: 's://192.0.2.1:27015',
      spectateDeepLink: 's://192.0.2.1:27016',
    },
  ],
  [{serverConnectData: true, steamConnectLink: 's://'}, {}, {}],
  [{steamConnectLink: 's://run', simpleSteamConnect: true}, {}, {deepLink: 's://run'}],
  [{deepLink: {steam: true}}, {deep_link: 's://own'}, {deepLink: 's://own'}],
  [
    {pvpnet: true},
    {tournament_code: 'T', lobbyName: 'B', CHALLENGE_NAME: 'C'},
    {tournamentCode: 'T', lobbyName: 'B'},
  ],
])(
  'returns the connect options for the configuration %j and the match data %j',
  (gameConfigFrontendMatchroom, clientCustom, options) => {
    // `toEqual` ignores properties that are undefined, so the rows can leave out options such as
    // `lobbyCreator`. `deepLinks` is an empty list here because none of the configurations has
    // links.
    expect(extractConnectOptions({match: {clientCustom}, gameConfigFrontendMatchroom})).toEqual({
      deepLinks: [],
      ...options,
    });
  },
);

test('offers only links that match the phone and the player’s tags', () => {
  // One of the required tags is enough, so `manual` alone allows the link `phone`. The link
  // `desktop` passes the tag filters and is dropped later, by the filter for phones.
  const deepLinks = [
    {url: 'all'},
    {url: 'phone', filters: {zelvanClient: ['mobile'], gameTags: ['manual', 'other']}},
    {url: 'desktop', filters: {zelvanClient: ['desktop']}},
    {url: 'tagged', filters: {gameTags: ['ac_req']}},
    {url: 'denied', filters: {deniedGameTags: ['manual']}},
  ];
  // If the match, the match room configuration or the account is missing, the selector returns
  // undefined instead of a list.
  const state = {
    matches: {entities: {m: {id: 'm', game: 'g'}}},
    games: {entities: {g: {game: 'g', frontend: {matchroom: {deepLinks}}}}},
    session: {games: {g: {tags: ['manual']}}},
  } as unknown as RootState;
  const offered = selectMobileMatchConnectOptions(state, {matchId: 'm'})?.deepLinks;
  expect(offered?.map(({url}) => url)).toEqual(['all', 'phone']);
});
