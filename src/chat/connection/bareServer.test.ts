import {selectSidebarChannels} from '#/chat/state/channels/chatList';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {occupantElement} from '#sandbox/chat/stanzas';
import type {Sandbox} from '#sandbox/sandbox';
import {roomIds} from '#sandbox/world/chatRooms';
import {playerId, TEAMS} from '#sandbox/world/story';
import {type ChatPhone, chatOf, textsIn, unsentIn} from '../../../tests/chatRoad';
import {startRoad} from '../../../tests/road';

const JUN = playerId('Jun');
const TEAM = roomIds.team(TEAMS.fiveAlive.id);
const TEAM_COUNT = 30;

let sandbox: Sandbox;
let phone: ChatPhone;
/** How many joins the server had before it at once. */
let mostAtOnce = 0;

beforeAll(async () => {
  const road = await startRoad({
    isSignedIn: true,
    prepare({world, chat}) {
      world.chats.scripts.isOn = false;
      world.chats.isBare = true;
      const {demoPlayer, teams} = world;
      for (let i = teams.of(demoPlayer.id).length; i < TEAM_COUNT; i++) {
        teams.create(demoPlayer, {name: `Team ${i}`, game: 'cs2'});
      }
      let underWay = 0;
      chat.interfere = ({name, attributes}) => {
        if (name !== 'presence' || !attributes.to) return undefined;
        mostAtOnce = Math.max(mostAtOnce, ++underWay);
        setTimeout(() => underWay--, 20);
        return 20;
      };
    },
  });
  sandbox = road.sandbox;
  phone = chatOf(road);
  await phone.untilStarted();
});

const areAllHeard = ({subscriptions}: {subscriptions: object}) =>
  Object.keys(subscriptions).length === TEAM_COUNT;

async function lose() {
  sandbox.chat.drop();
  await phone.until(state => !selectIsConnected(state));
}

test('every team is in the list and heard, after a reconnection too, and nothing is flooded', async () => {
  const write = (body: string) => sandbox.world.chats.post(JUN, {id: TEAM, isRoom: true}, {body});
  const rows = selectSidebarChannels(phone.store.getState());
  expect(rows.filter(({channelType}) => channelType === 'TEAM')).toHaveLength(TEAM_COUNT);
  await phone.until(areAllHeard);
  write('live');
  await phone.until(({counters}) => counters[TEAM]?.preview === 'live');
  await lose();
  await phone.until(state => selectIsConnected(state) && areAllHeard(state), 20_000);
  write('live again');
  await phone.until(({counters}) => counters[TEAM]?.preview === 'live again');
  expect(mostAtOnce).toBeGreaterThan(1);
  expect(mostAtOnce).toBeLessThanOrEqual(5);
}, 60_000);

test('when the rooms have forgotten everybody, they are joined again a few at a time', async () => {
  const [device] = sandbox.chat.devices(playerId('demo'));
  mostAtOnce = 0;
  for (const roomId of [...(device?.rooms.keys() ?? [])]) {
    device?.rooms.delete(roomId);
    device?.send(occupantElement({roomId, playerId: playerId('demo'), roles: [], isOnline: false}));
  }
  await phone.until(state => device?.rooms.size === TEAM_COUNT && areAllHeard(state));
  expect(mostAtOnce).toBeLessThanOrEqual(5);
});

test('the room of a team goes with the membership and comes back with it, though it was never opened', async () => {
  const {teams, demoPlayer} = sandbox.world;
  const other = teams.of(demoPlayer.id).find(({leader}) => leader !== demoPlayer.id);
  if (!other) throw new Error('a leader of all');
  const room = roomIds.team(other.guid);
  const isListed = () => room in phone.store.getState().channels;
  teams.remove(other, demoPlayer.id, 'kicked');
  await phone.until(() => !isListed());
  teams.addMember(other, demoPlayer);
  await phone.until(({subscriptions}) => isListed() && subscriptions[room]);
});

test("one's own messages stand once each, whatever the room calls them", async () => {
  await phone.open(TEAM);
  const arrived = (...texts: string[]) =>
    phone.until(
      state =>
        unsentIn(state, TEAM).length === 0 &&
        textsIn(state, TEAM).slice(-texts.length).join() === texts.join(),
      20_000,
    );
  for (const text of ['gg', 'gg']) phone.say(TEAM, text);
  await arrived('gg', 'gg');

  const {interfere} = sandbox.chat;
  sandbox.chat.interfere = stanza => (stanza.first('body') ? 'after' : undefined);
  phone.say(TEAM, 'gg');
  await phone.until(state => !selectIsConnected(state));
  sandbox.chat.interfere = interfere;
  await arrived('gg', 'gg', 'gg');
}, 60_000);

test('a room that is out of service is joined later', async () => {
  const rooms = [TEAM, roomIds.team(sandbox.world.teams.of(playerId('demo')).at(-1)?.guid ?? '')];
  const {interfere} = sandbox.chat;
  let refusals = 0;
  sandbox.chat.interfere = ({name, attributes}) => {
    const isMeant = name === 'presence' && rooms.some(room => attributes.to?.startsWith(room));
    return isMeant && refusals++ < 4 ? 'refuse' : undefined;
  };
  await phone.open(JUN);
  await lose();
  await phone.until(state => rooms.every(room => room in state.subscriptions), 30_000);
  expect(refusals).toBeGreaterThan(4);
  sandbox.chat.interfere = interfere;
}, 60_000);
