/*
 * Starts the whole app against the sandbox while three services hang, and checks that the chat
 * still becomes usable. The order matters: a message is written before the connection exists, then
 * a room is opened, and the last two checks prove that the hanging requests were still unanswered
 * at that point.
 */
import {roomIds} from '#sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '#sandbox/world/story';
import {toChatPhone} from '../../../tests/chatPhone';
import {startTestApp} from '../../../tests/testApp';

/** Delays responses until after the request's timeout. */
const HANGS = {delay: 20_000, times: 9};

test('loads the chat list, opens a room and sends a message while other services do not respond', async () => {
  const testApp = await startTestApp({
    isSignedIn: true,
    prepare({control, world}) {
      world.chats.scriptedPlayers.isEnabled = false;
      for (const path of ['/flags', '/teams', '/lobby']) control.addFault({path, ...HANGS});
    },
  });
  const [jun, team] = [getPlayerId('Jun'), roomIds.team(TEAMS.fiveAlive.id)];
  const phone = toChatPhone(testApp);
  await phone.waitForState(({session}) => session);
  // Proves that the next message is written while offline, so it must be kept until the connection
  // is up.
  expect(phone.store.getState().socketConnection.currentState).toBe('DISCONNECTED');
  phone.sendMessage(jun, 'an early word');
  await phone.openChannel(team);
  await phone.waitForChatList();
  const {chats} = testApp.sandbox.world;
  // Reads the server's archive and not the phone's store, so a match means that the message has
  // arrived.
  const archive = () => chats.getMessages(jun, {id: getPlayerId('demo'), isRoom: false});
  await phone.waitForState(() => archive().at(-1)?.body === 'an early word');
  await phone.waitForState(
    ({counters}) => counters[team] && counters[roomIds.hub(HUBS.evening.id)],
  );
  expect(testApp.actions.map(({type}) => type)).not.toContain(
    'featureFlagsNext/getFeatureFlags/failed',
  );
  // The team's room was opened and counted although the teams themselves have not loaded.
  expect(phone.store.getState().teams).toEqual({});
});
