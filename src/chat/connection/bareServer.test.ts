/*
 * Runs one signed-in phone against a sandbox server whose chats are set to minimal, and checks how
 * it joins, rejoins and leaves team rooms. The sandbox and the phone start once and are shared, so
 * each test begins with the rooms, messages and connection that the previous one left behind. The
 * tests steer the server by replacing `interceptStanza`, dropping connections or changing teams
 * and occupants, and then wait for a condition on the phone's store. The interceptor set during
 * preparation also records how many joins overlap.
 */
import {selectSidebarChannels} from '#/chat/state/channels/sidebarChannels';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {createOccupantElement} from '#sandbox/chat/stanzas';
import type {Sandbox} from '#sandbox/sandbox';
import {roomIds} from '#sandbox/world/chatRooms';
import {getPlayerId, TEAMS} from '#sandbox/world/story';
import {
  type ChatPhone,
  getMessageTexts,
  getUnsentMessages,
  toChatPhone,
} from '../../../tests/chatPhone';
import {startTestApp} from '../../../tests/testApp';

const JUN = getPlayerId('Jun');
const TEAM = roomIds.team(TEAMS.fiveAlive.id);
const TEAM_COUNT = 30;

let sandbox: Sandbox;
let phone: ChatPhone;
/** The highest number of joins that the server had to handle at the same time. */
let maxConcurrentJoins = 0;

beforeAll(async () => {
  const testApp = await startTestApp({
    isSignedIn: true,
    prepare({world, chat}) {
      world.chats.scriptedPlayers.isEnabled = false;
      world.chats.isMinimal = true;
      const {demoPlayer, teams} = world;
      // Starts at the number of teams that the player already has, so that the total is exactly
      // `TEAM_COUNT`. With 4 existing teams, `i` runs from 4 to 29 and creates 26.
      for (let i = teams.getJoinedTeams(demoPlayer.id).length; i < TEAM_COUNT; i++) {
        teams.create(demoPlayer, {name: `Team ${i}`, game: 'cs2'});
      }
      let joinsInFlight = 0;
      chat.interceptStanza = ({name, attributes}) => {
        // Only presence with a recipient counts as a join. The initial presence of a connection
        // has none.
        if (name !== 'presence' || !attributes.to) return undefined;
        maxConcurrentJoins = Math.max(maxConcurrentJoins, ++joinsInFlight);
        // A join counts as in flight for 20 ms. Three joins within that time raise the counter to
        // 3, but one that follows 25 ms later starts from 0 again.
        setTimeout(() => joinsInFlight--, 20);
        return 20;
      };
    },
  });
  sandbox = testApp.sandbox;
  phone = toChatPhone(testApp);
  await phone.waitForChatList();
});

const areAllJoined = ({subscriptions}: {subscriptions: object}) =>
  Object.keys(subscriptions).length === TEAM_COUNT;

async function disconnect() {
  sandbox.chat.dropConnections();
  // Waits until the phone has noticed the loss. Otherwise a later wait for a connected state could
  // pass at once on the old state.
  await phone.waitForState(state => !selectIsConnected(state));
}

test('joins the rooms of all teams a few at a time, also after a reconnect', async () => {
  const write = (body: string) =>
    sandbox.world.chats.sendMessage(JUN, {id: TEAM, isRoom: true}, {body});
  const rows = selectSidebarChannels(phone.store.getState());
  expect(rows.filter(({channelType}) => channelType === 'TEAM')).toHaveLength(TEAM_COUNT);
  await phone.waitForState(areAllJoined);
  write('live');
  await phone.waitForState(({counters}) => counters[TEAM]?.preview === 'live');
  await disconnect();
  await phone.waitForState(state => selectIsConnected(state) && areAllJoined(state), 20_000);
  write('live again');
  await phone.waitForState(({counters}) => counters[TEAM]?.preview === 'live again');
  // The lower bound shows that joins do overlap. Without it, joining strictly one by one would
  // pass too.
  expect(maxConcurrentJoins).toBeGreaterThan(1);
  expect(maxConcurrentJoins).toBeLessThanOrEqual(5);
}, 60_000);

test('rejoins rooms a few at a time after all of them have removed the player', async () => {
  const [device] = sandbox.chat.getDevices(getPlayerId('demo'));
  maxConcurrentJoins = 0;
  // Copies the keys, because the loop deletes entries from the same map.
  for (const roomId of [...(device?.rooms.keys() ?? [])]) {
    device?.rooms.delete(roomId);
    device?.sendStanza(
      createOccupantElement({roomId, playerId: getPlayerId('demo'), roles: [], isOnline: false}),
    );
  }
  // The phone's subscriptions can still look complete before it has handled the frames. The
  // server's own room count is 0 after the loop, so it prevents the wait from passing too early.
  await phone.waitForState(state => device?.rooms.size === TEAM_COUNT && areAllJoined(state));
  expect(maxConcurrentJoins).toBeLessThanOrEqual(5);
});

test('removes and restores an unopened team room together with the membership', async () => {
  const {teams, demoPlayer} = sandbox.world;
  const other = teams.getJoinedTeams(demoPlayer.id).find(({leader}) => leader !== demoPlayer.id);
  if (!other) throw new Error('The demo player leads all of their teams');
  const room = roomIds.team(other.guid);
  const isListed = () => room in phone.store.getState().channels;
  teams.remove(other, demoPlayer.id, 'kicked');
  // The removal must be visible before the player is added again, or the next wait could succeed
  // on the old entry.
  await phone.waitForState(() => !isListed());
  teams.addMember(other, demoPlayer);
  await phone.waitForState(({subscriptions}) => isListed() && subscriptions[room]);
});

test('shows own messages only once, even if the room changes their ids', async () => {
  await phone.openChannel(TEAM);
  const arrived = (...texts: string[]) =>
    phone.waitForState(
      state =>
        getUnsentMessages(state, TEAM).length === 0 &&
        getMessageTexts(state, TEAM).slice(-texts.length).join() === texts.join(),
      20_000,
    );
  for (const text of ['gg', 'gg']) phone.sendMessage(TEAM, text);
  await arrived('gg', 'gg');

  const {interceptStanza} = sandbox.chat;
  sandbox.chat.interceptStanza = stanza => (stanza.getChild('body') ? 'after' : undefined);
  phone.sendMessage(TEAM, 'gg');
  await phone.waitForState(state => !selectIsConnected(state));
  // Restored before the wait below, because a message that is sent again after the reconnect would
  // otherwise meet the same interception.
  sandbox.chat.interceptStanza = interceptStanza;
  await arrived('gg', 'gg', 'gg');
}, 60_000);

test('joins a room later if its service is unavailable', async () => {
  const rooms = [
    TEAM,
    roomIds.team(sandbox.world.teams.getJoinedTeams(getPlayerId('demo')).at(-1)?.guid ?? ''),
  ];
  const {interceptStanza} = sandbox.chat;
  let refusals = 0;
  sandbox.chat.interceptStanza = ({name, attributes}) => {
    const isMeant = name === 'presence' && rooms.some(room => attributes.to?.startsWith(room));
    // Both rooms share the four refusals. The counter rises with each matching attempt, so 0 to 3
    // are refused and the fifth attempt passes, which leaves it at 5 or more.
    return isMeant && refusals++ < 4 ? 'refuse' : undefined;
  };
  await phone.openChannel(JUN);
  await disconnect();
  await phone.waitForState(state => rooms.every(room => room in state.subscriptions), 30_000);
  expect(refusals).toBeGreaterThan(4);
  sandbox.chat.interceptStanza = interceptStanza;
}, 60_000);
