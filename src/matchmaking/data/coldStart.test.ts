/*
 * Tests that the app finds new matches when realtime events come too late or not at all. A test
 * app runs against a simulated world, in which players join queues and get matches, and the tests
 * wait until the match is in the store. The first test starts the app that the later ones reuse,
 * so they can't run without it.
 */
import {getHubId} from '#sandbox/world/story';
import {pause} from '../../../tests/pause';
import {addPhone, startTestApp, type TestApp} from '../../../tests/testApp';

const MINUTE_MS = 60_000;

let testApp: TestApp;

test('shows a match that was found between the first requests and the first event', async () => {
  testApp = await startTestApp({
    isSignedIn: true,
    prepare({control}) {
      // Delays the realtime login, which leaves a gap between the first responses and the first
      // event.
      control.realtime.authResponseDelay = 500;
    },
  });
  const {sandbox, waitForState} = testApp;
  const {queues, demoPlayer} = sandbox.world;
  const [queue] = queues.getQueuesByEntity(getHubId(1));
  if (!queue) throw new Error('The hub has no queue');
  // The match must be created after this response. Otherwise, the first request could already
  // contain it and the gap wouldn't be tested.
  await waitForState(
    ({userMatches}) => Object.values(userMatches.requests)[0]?.status === 'loaded',
  );
  queues.join(demoPlayer, queue);
  const matchId = queues.findMatch(queue);
  await waitForState(({userMatches}) => Object.values(userMatches.entities)[0]?.id === matchId);
});

test.each([
  [
    ', even if the match is listed long after the player was removed from the queue',
    0,
    6000,
    getHubId(2),
  ],
  [', even if the response about the player’s queues is slow', 2000, 0, getHubId(3)],
] as const)(
  'finds a new match without any events%s',
  async (_, responseDelayMs, listingDelayMs, hub) => {
    const {control, world} = testApp.sandbox;
    const names = listingDelayMs ? ['Saffi', 'Marrow', 'Harrow', 'Oona'] : ['Jun', 'Ostrava'];
    const players = names.map(nickname => world.getPlayerByNickname(nickname));
    const queue = world.queues.getQueuesByEntity(hub)[0] as (typeof world.queues.allQueues)[0];
    // Keeps events away for a minute, so that the phones depend on requests.
    control.realtime.dropConnections(MINUTE_MS);
    const phones = players.map(player => {
      control.addFault({path: `/queue/v2/player/user/${player.id}`, delay: responseDelayMs});
      world.queues.join(player, queue, MINUTE_MS);
      return addPhone(testApp, player.nickname, () => ({}));
    });
    for (const {waitForState} of phones) {
      await waitForState(
        ({userMatches}) => Object.values(userMatches.requests)[0]?.status === 'loaded',
      );
    }
    await pause(1000);
    for (const {id} of players) world.queues.leave(id, queue);
    // In the first case, these 6 seconds are longer than the poll interval of about 5 seconds, so
    // a poll can come back without the match and the app has to keep looking.
    await pause(listingDelayMs);
    const matchId = world.matches.create(queue, players);
    for (const {waitForState} of phones) {
      await waitForState(({userMatches}) => Object.values(userMatches.entities)[0]?.id === matchId);
    }
  },
);
