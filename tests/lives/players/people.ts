import type {Player} from '#sandbox/world/players';
import {getPlayerId, MISSIONS} from '#sandbox/world/story';
import type {World} from '#sandbox/world/world';
import {clock} from '../clock';
import type {SimulatedPhone} from '../phone';
import type {Page, RenderedApp} from '../renderedApp';
import type {Simulation, SimulationStep} from '../simulation';
import {createRenderedArea, verifyEmailAddress} from './renderedArea';

/** Two friends, two players who have sent a friend request, and a stranger. */
const OTHER_PLAYERS = ['Mirelle', 'Jun', 'Anouk', 'Wren', 'Okoro'] as const;

/**
 * Actions of the player on another phone, some of which affect a third player. The simulated phone
 * receives no event for these actions.
 */
const ACTIONS_ON_OTHER_DEVICE: Record<
  string,
  (world: World, player: Player, other: Player) => void
> = {
  'ends a friendship': ({friendships}, player, other) =>
    friendships.removeFriendship(player, other),
  'answers the first friend requests': ({friendships}, player) => {
    const [first, second] = player.pending_friend_requests.map(({user_id}) => user_id);
    if (first) friendships.answerRequests(player, [first], true);
    if (second) friendships.answerRequests(player, [second], false);
  },
  'blocks a player': ({blocks}, player, {id}) =>
    blocks.add(player.id, {blocked: {id, type: 'user'}, type: 'social'}),
  'unblocks a player': ({blocks}, player, {id}) => blocks.remove(player.id, id),
  'moves to Norway': ({accounts}, player) =>
    accounts.update(player, {country: 'NO', city: 'Bergen'}),
  'chooses a sound': ({accounts}, player) =>
    accounts.update(player, {matching_sound: 'thunder-clap'}),
};

/** Texts that the player types, by the name of the text field. */
const TEXTS_BY_FIELD: Record<string, string[]> = {
  Nickname: ['Vesper', 'Ferrow'],
  'Player number': ['12345678'],
  'Name in the game': ['Vesper'],
  Name: ['Ada'],
  'Last Name': ['Byron'],
  Address: ['Quayside 4'],
  City: ['Turku'],
};

const visitPlayer: SimulationStep<RenderedApp> = async (phone, {random}) => {
  const name = random.pick(OTHER_PLAYERS);
  const isOpen = await phone.run(app =>
    app.openPage({name: 'User', params: {id: getPlayerId(name)}}),
  );
  return isOpen ? `visits ${name}` : undefined;
};

const area = createRenderedArea({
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
  reachablePages: ['SettingsEmail', 'DetailedStatsByMap'],
  buttons: [
    ...['Accept', 'Decline, Anouk', 'Accept All', 'Add friend', 'Unblock', 'Follow', 'Retry'],
    ...['Cinder Siege 2', 'PUBG Mobile', 'Connect', 'Connect CS2', 'Connect PUBG Mobile'],
    ...['Select', 'Change', 'Claim', 'Save changes', 'Albania', 'Large crowd'],
    ...['Push notifications', 'Filter sensitive content'],
  ],
  buttonSequences: [
    ['More', 'Add friend'],
    ['More', 'Remove Friend'],
    ...OTHER_PLAYERS.map(name => ['More', `Block ${name}`]),
    ...OTHER_PLAYERS.map(name => ['More', `Unblock ${name}`]),
    ['Respond to friend request', 'Accept'],
    ['Respond to friend request', 'Decline'],
    ['Rewards', 'Claim'],
    // Return to English immediately, because the other steps look for English texts.
    ['Deutsch', 'English'],
    ['SEA', 'Save'],
    ['Female', 'Save changes'],
    ['Male', 'Save changes'],
    ['March', 'April', 'Save changes'],
    ['Old Observatory'],
    ['All Matches', 'Compare Elo'],
  ],
  otherPlayersButtons: ['friends/', 'missions/', 'memberships/', 'game-accounts/'],
  steps: {
    visitPlayer,
    async fillInField(phone, simulation) {
      const names = await phone.run(app => app.findVisible(Object.keys(TEXTS_BY_FIELD)));
      if (!names.length) return undefined;
      const name = simulation.random.pick(names);
      const text = simulation.random.pick(TEXTS_BY_FIELD[name] ?? []);
      if (!(await phone.run(app => app.typeText(name, text)))) return undefined;
      // The app checks whether a nickname is available only after the player has stopped typing.
      await simulation.advanceTime(1000);
      const isSent = await phone.run(
        app => app.pressButton('Save changes') || app.pressButton('Connect'),
      );
      return `types "${text}" as ${name}${isSent ? ' and sends it' : ''}`;
    },
    verifyEmailAddress,
    /** Changes the email address. The player must then sign in with the new address. */
    async changeEmailAddress(phone, simulation) {
      const player = simulation.network.platform.world.getPlayer(phone.playerId);
      const address = `player${Math.round(clock.getElapsedMs())}@players.test`;
      if (!(await phone.run(app => app.openPage({name: 'SettingsEmail'})))) return undefined;
      await simulation.advanceTime(1000);
      const fields = {
        'New email address': address,
        'Confirm new email address': address,
        'Confirm password': simulation.network.platform.world.password,
      };
      for (const [name, text] of Object.entries(fields))
        await phone.run(app => app.typeText(name, text));
      await phone.run(app => app.pressButton('Save changes'));
      await simulation.advanceTime(30_000);
      if (player.email !== address) {
        await phone.run(app => app.goBack());
        return 'fails to change the email address';
      }
      phone.rejectLogin();
      return `changes the email address to ${address}`;
    },
    async switchToOtherPhone(phone, {random, network}) {
      const {world} = network.platform;
      const [words, act] = random.pick(Object.entries(ACTIONS_ON_OTHER_DEVICE));
      const name = random.pick(OTHER_PLAYERS);
      await phone.sleep();
      phone.disconnect();
      act(world, world.getPlayer(phone.playerId), world.getPlayer(getPlayerId(name)));
      clock.setTimer(random.number(60_000), () => phone.wake());
      return `sleeps while its player ${words} on another phone (${name})`;
    },
  },
});

/** Pages that are always compared, because players would notice outdated data there. */
const ALWAYS_COMPARED_PAGES: Page[] = [
  ...['Menu', 'Friends', 'FriendRequests', 'Account', 'BlockedProfiles'].map(name => ({name})),
  {name: 'SettingsNickname'},
  {name: 'Mission', params: {id: MISSIONS.fiveWins.id}},
];

/** Pages on which the player can do something that also changes other pages. */
const PAGES_WITH_ACTIONS: Page[] = [
  ...['FriendRequests', 'BlockedProfiles', 'SettingsSound'].map(name => ({name})),
  {name: 'Mission', params: {id: MISSIONS.fiveWins.id}},
];

/**
 * Pages that aren't compared. Forms contain unsaved changes, `SearchFriends` suggests new friends
 * until it is closed, and `Home` belongs to the `feed` area.
 */
const IGNORED_PAGES = [
  ...['SettingsName', 'SettingsGender', 'SettingsEmail', 'SelectRegion', 'ManualRegistration'],
  ...['SearchFriends', 'Home'],
];

/**
 * Whether there are too many friend requests to compare the page. New requests are at the end of
 * the list until the app restarts, and only the first rows of a long list are rendered.
 */
const hasManyRequests = ({network, playerId: id}: SimulatedPhone<RenderedApp>) =>
  network.platform.world.getPlayer(id).pending_friend_requests.length > 9;

async function acceptAll(
  phone: SimulatedPhone<RenderedApp>,
  simulation: Simulation<RenderedApp>,
): Promise<void> {
  for (let attempt = 0; attempt < 6 && hasManyRequests(phone); attempt++) {
    await phone.run(app => app.openPage({name: 'FriendRequests'}, true));
    await simulation.advanceTime(5000);
    const isDone = await phone.run(app => app.pressButton('Accept All'));
    simulation.addToLog(
      phone.name,
      `— accepts all requests${isDone ? '' : ', but there are none'}`,
    );
    await simulation.advanceTime(5000);
  }
}

/** Simulates friends, profiles, games, missions and settings. */
export const people: typeof area = {
  ...area,
  async runFinalSteps(phone, simulation) {
    const {pressButton, pressButtonSequence, goBack} = area.steps;
    const openPage: SimulationStep<RenderedApp> = async (_phone, {random}) => {
      const page = random.pick(PAGES_WITH_ACTIONS);
      return (await phone.run(app => app.openPage(page))) ? `opens ${page.name}` : undefined;
    };
    const buttons = simulation.network.platform.control.buttons.filter(({path}) =>
      ['friends/ask', 'memberships/toggle'].includes(path),
    );
    const actAsOtherPlayer: SimulationStep<RenderedApp> = ({playerId: id}, {random, network}) =>
      random.pick(buttons).press(network.platform.world.getPlayer(id));
    await acceptAll(phone, simulation);
    for (let step = 0; step < 12; step++) {
      const choices =
        step % 2
          ? [pressButton, pressButtonSequence, pressButtonSequence, actAsOtherPlayer]
          : [visitPlayer, openPage, openPage, goBack];
      const result = await simulation.random.pick(choices)?.(phone, simulation);
      if (result) simulation.addToLog(phone.name, `— ${result}`);
      await simulation.advanceTime(2000 + simulation.random.number(4000));
    }
  },
  /**
   * The following differences are correct:
   * - User, Games: the number of matches is loaded only once per start. The `feed` area checks
   *   likes and reposts.
   * - "vor ...": `removeTimes` doesn't recognize times in German.
   * - Mission: players buy Premium on the website, and the page notices this only when they return
   *   to it.
   * - VerifyEmail: a code stays in the text field if the service has rejected it together with the
   *   login.
   */
  isAcceptable: difference =>
    /^(User|Games) .*\.[\d,]+( match(es)?)? is|\.vor [\wä ]+ is/i.test(difference) ||
    /^Mission .*\.(Change|Upgrade|Visit website) is|^VerifyEmail /.test(difference),
  getOpenPages(phone) {
    const hidden = [...IGNORED_PAGES, ...(hasManyRequests(phone) ? ['FriendRequests'] : [])];
    const isCompared = ({name}: Page) => !hidden.includes(name);
    const open = (area.getOpenPages(phone) as Page[]).filter(isCompared).slice(0, 3);
    const others = ALWAYS_COMPARED_PAGES.filter(({name}) => !open.some(page => name === page.name));
    return [...open, ...others.filter(isCompared)];
  },
};
