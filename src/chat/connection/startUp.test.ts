/*
 * Starts a signed-in app while the flags, teams and lobby services hang, and checks that the chat
 * still delivers a message, opens a room and loads its counters.
 */
import {roomIds} from '#sandbox/world/chatRooms';
import {HUBS, playerId, TEAMS} from '#sandbox/world/story';
import {chatOf} from '../../../tests/chatRoad';
import {startRoad} from '../../../tests/road';

/** Longer than a call waits for its answer. */
const HANGS = {delay: 20_000, times: 9};

test('services that hang keep neither the list of chats away, nor an opened room, nor an early message', async () => {
  const road = await startRoad({
    isSignedIn: true,
    prepare({control, world}) {
      world.chats.scripts.isOn = false;
      for (const path of ['/flags', '/teams', '/lobby']) control.fail({path, ...HANGS});
    },
  });
  const [jun, team] = [playerId('Jun'), roomIds.team(TEAMS.fiveAlive.id)];
  const phone = chatOf(road);
  await phone.until(({session}) => session);
  // The message counts as early only if the connection is still down when it is sent.
  expect(phone.store.getState().socketConnection.currentState).toBe('DISCONNECTED');
  phone.say(jun, 'an early word');
  await phone.open(team);
  await phone.untilStarted();
  const {chats} = road.sandbox.world;
  const archive = () => chats.messagesOf(jun, {id: playerId('demo'), isRoom: false});
  await phone.until(() => archive().at(-1)?.body === 'an early word');
  await phone.until(({counters}) => counters[team] && counters[roomIds.hub(HUBS.evening.id)]);
  expect(road.actions.map(({type}) => type)).not.toContain(
    'featureFlagsNext/getFeatureFlags/failed',
  );
  // Still no teams, so the counters above came without that answer: `initChat` waits at most 1000
  // ms for it before it asks for them.
  expect(phone.store.getState().teams).toEqual({});
});
