import {hubId} from '#sandbox/world/story';
import {startRoad} from '../../../tests/road';

test('a match found between the first requests and the first pushed event is not lost', async () => {
  const {sandbox, until} = await startRoad({
    isSignedIn: true,
    prepare({control}) {
      control.realtime.answerAfter = 500;
    },
  });
  const {queues, demoPlayer} = sandbox.world;
  const [queue] = queues.of(hubId(1));
  if (!queue) throw new Error('The hub has no queue');
  await until(({userMatches}) => Object.values(userMatches.requests)[0]?.status === 'loaded');
  queues.join(demoPlayer, queue);
  const matchId = queues.findMatch(queue);
  await until(({userMatches}) => Object.values(userMatches.entities)[0]?.id === matchId);
});
