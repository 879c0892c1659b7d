import type {Player} from '#sandbox/world/players';
import {MISSIONS, playerId} from '#sandbox/world/story';
import type {World} from '#sandbox/world/world';
import {clock} from '../clock';
import type {Drawn, Page} from '../drawn';
import type {Evening, Step} from '../evening';
import type {Phone} from '../phone';
import {drawnArea, verifiesAddress} from './drawnArea';

/** Two friends, two who have asked to be one, and a stranger. */
const OTHERS = ['Mirelle', 'Jun', 'Anouk', 'Wren', 'Okoro'] as const;

/** What the player does on another phone, perhaps to somebody. No push tells this one of it. */
const ELSEWHERE: Record<string, (world: World, player: Player, other: Player) => void> = {
  'ends a friendship': ({friendships}, player, other) => friendships.end(player, other),
  'answers the first who have asked': ({friendships}, player) => {
    const [first, second] = player.pending_friend_requests.map(({user_id}) => user_id);
    if (first) friendships.answer(player, [first], true);
    if (second) friendships.answer(player, [second], false);
  },
  'blocks somebody': ({blocks}, player, {id}) =>
    blocks.add(player.id, {blocked: {id, type: 'user'}, type: 'social'}),
  'unblocks somebody': ({blocks}, player, {id}) => blocks.remove(player.id, id),
  'moves to Norway': ({accounts}, player) =>
    accounts.update(player, {country: 'NO', city: 'Bergen'}),
  'chooses a sound': ({accounts}, player) =>
    accounts.update(player, {matching_sound: 'thunder-clap'}),
};

/** What the player types, by the name of the field. */
const TYPED: Record<string, string[]> = {
  Nickname: ['Vesper', 'Ferrow'],
  'Player number': ['12345678'],
  'Name in the game': ['Vesper'],
  Name: ['Ada'],
  'Last Name': ['Byron'],
  Address: ['Quayside 4'],
  City: ['Turku'],
};

const visits: Step<Drawn> = async (phone, {chance}) => {
  const name = chance.pick(OTHERS);
  const isOpen = await phone.does(app => app.open({name: 'User', params: {id: playerId(name)}}));
  return isOpen ? `visits ${name}` : undefined;
};

const area = drawnArea({
  pages: [
    ...(['Friends', 'FriendRequests', 'User', 'BlockedProfiles', 'SearchFriends'] as const),
    ...(['Games', 'GameStats', 'GameLibrary', 'CurrentGame', 'SelectRegion'] as const),
    ...(['ManualRegistration', 'NestedRegistration', 'Mission', 'Missions', 'Account'] as const),
    ...(['ConnectedAccounts', 'PerformanceGraph', 'SeeAllStatsByMap', 'MatchHistory'] as const),
    ...(['SettingsNickname', 'SettingsName', 'SettingsCountry', 'SettingsGender'] as const),
    ...(['SettingsLanguage', 'SettingsSound', 'SettingsNotifications'] as const),
    ...(['SettingsContentPreferences', 'SettingsAddress', 'SettingsBirthday'] as const),
    ...(['SettingsTimezone', 'VerifyEmail', 'Menu'] as const),
  ],
  leadsTo: ['SettingsEmail', 'DetailedStatsByMap'],
  presses: [
    ...['Accept', 'Decline', 'Accept All', 'Add friend', 'Unblock', 'Follow', 'Retry'],
    ...['Cinder Siege 2', 'Last Ember', 'Connect', 'Connect CS2', 'Connect Ember'],
    ...['Select', 'Change', 'Claim', 'Save changes', 'Albania', 'Large crowd'],
    ...['Push notifications', 'Filter sensitive content'],
  ],
  roads: [
    ['More', 'Add friend'],
    ['More', 'Remove Friend'],
    ...OTHERS.map(name => ['More', `Block ${name}`]),
    ...OTHERS.map(name => ['More', `Unblock ${name}`]),
    ['Respond to friend request', 'Accept'],
    ['Respond to friend request', 'Decline'],
    ['Rewards', 'Claim'],
    // Back at once, or the others' words find nothing any more.
    ['Deutsch', 'English'],
    ['SEA', 'Save'],
    ['Female', 'Save changes'],
    ['Male', 'Save changes'],
    ['March', 'April', 'Save changes'],
    ['Old Observatory'],
    ['All Matches', 'Compare Elo'],
  ],
  others: ['friends/', 'missions/', 'memberships/', 'game-accounts/'],
  steps: {
    visits,
    async types(phone, evening) {
      const names = await phone.does(app => app.among(Object.keys(TYPED)));
      if (!names.length) return undefined;
      const name = evening.chance.pick(names);
      const text = evening.chance.pick(TYPED[name] ?? []);
      if (!(await phone.does(app => app.type(name, text)))) return undefined;
      // Whether a name is free is asked once the typing rests.
      await evening.pass(1000);
      const isSent = await phone.does(app => app.press('Save changes') || app.press('Connect'));
      return `types "${text}" as ${name}${isSent ? ' and sends it' : ''}`;
    },
    verifiesAddress,
    /** Whoever has a new address signs in with it. */
    async changesAddress(phone, evening) {
      const player = evening.network.platform.world.player(phone.playerId);
      const address = `player${Math.round(clock.sinceStart())}@players.test`;
      if (!(await phone.does(app => app.open({name: 'SettingsEmail'})))) return undefined;
      await evening.pass(1000);
      const fields = {
        'New email address': address,
        'Confirm new email address': address,
        'Confirm password': evening.network.platform.world.password,
      };
      for (const [name, text] of Object.entries(fields))
        await phone.does(app => app.type(name, text));
      await phone.does(app => app.press('Save changes'));
      await evening.pass(30_000);
      if (player.email !== address) {
        await phone.does(app => app.goBack());
        return 'tries to change the address';
      }
      phone.endLogin();
      return `has a new address, ${address}`;
    },
    async takesAnotherPhone(phone, {chance, network}) {
      const {world} = network.platform;
      const [words, act] = chance.pick(Object.entries(ELSEWHERE));
      const name = chance.pick(OTHERS);
      await phone.sleep();
      phone.cutLines();
      act(world, world.player(phone.playerId), world.player(playerId(name)));
      clock.after(chance.number(60_000), () => phone.wake());
      return `lies there while its player ${words} on another one (${name})`;
    },
  },
});

/** Where a player would miss something, whether or not it is open. */
const ALWAYS: Page[] = [
  ...['Menu', 'Friends', 'FriendRequests', 'Account', 'BlockedProfiles'].map(name => ({name})),
  {name: 'SettingsNickname'},
  {name: 'Mission', params: {id: MISSIONS.fiveWins.id}},
];

/** Where something can be done that shows elsewhere. */
const BUSY: Page[] = [
  ...['FriendRequests', 'BlockedProfiles', 'SettingsSound'].map(name => ({name})),
  {name: 'Mission', params: {id: MISSIONS.fiveWins.id}},
];

/**
 * What they have begun to fill in is theirs alone, a new friend goes on being suggested to who looks
 * on, and the feed has players of its own.
 */
const HIDDEN = [
  ...['SettingsName', 'SettingsGender', 'SettingsEmail', 'SelectRegion', 'ManualRegistration'],
  ...['SearchFriends', 'Home'],
];

/** The latest requests stand last until a restart, and of a long list only the first are drawn. */
const hasManyRequests = ({network, playerId: id}: Phone<Drawn>) =>
  network.platform.world.player(id).pending_friend_requests.length > 9;

async function acceptAll(phone: Phone<Drawn>, evening: Evening<Drawn>): Promise<void> {
  for (let left = 6; left > 0 && hasManyRequests(phone); left--) {
    await phone.does(app => app.open({name: 'FriendRequests'}, true));
    await evening.pass(5000);
    const isDone = await phone.does(app => app.press('Accept All'));
    evening.tell(phone.name, `— accepts all requests${isDone ? '' : ', but there are none'}`);
    await evening.pass(5000);
  }
}

/** Friends, profiles, games, missions and settings. */
export const people: typeof area = {
  ...area,
  async lastly(phone, evening) {
    const {presses, walks, goesBack} = area.steps;
    const opens: Step<Drawn> = async (_phone, {chance}) => {
      const page = chance.pick(BUSY);
      return (await phone.does(app => app.open(page))) ? `opens ${page.name}` : undefined;
    };
    const buttons = evening.network.platform.control.buttons.filter(({path}) =>
      ['friends/ask', 'memberships/toggle'].includes(path),
    );
    const othersAct: Step<Drawn> = ({playerId: id}, {chance, network}) =>
      chance.pick(buttons).press(network.platform.world.player(id));
    await acceptAll(phone, evening);
    for (let left = 12; left > 0; left--) {
      const choices =
        left % 2 ? [presses, walks, walks, othersAct] : [visits, opens, opens, goesBack];
      const done = await evening.chance.pick(choices)?.(phone, evening);
      if (done) evening.tell(phone.name, `— ${done}`);
      await evening.pass(2000 + evening.chance.number(4000));
    }
  },
  /**
   * How often somebody has played is asked once, and stands on their page until a restart. What
   * posts there are liked and shared is for the feed's players to follow. In German too, an age grows.
   * What Premium opens is bought on the web site, and a mission's page is read as the player returns.
   * A code that was refused with its login waits in its boxes.
   */
  isRight: difference =>
    /^(User|Games) .*\.[\d,]+( match(es)?)? is|\.vor [\wä ]+ is/i.test(difference) ||
    /^Mission .*\.(Change|Upgrade|Visit website) is|^VerifyEmail /.test(difference),
  opened(phone) {
    const hidden = [...HIDDEN, ...(hasManyRequests(phone) ? ['FriendRequests'] : [])];
    const isJudged = ({name}: Page) => !hidden.includes(name);
    const open = (area.opened(phone) as Page[]).filter(isJudged).slice(0, 3);
    const others = ALWAYS.filter(({name}) => !open.some(page => name === page.name));
    return [...open, ...others.filter(isJudged)];
  },
};
