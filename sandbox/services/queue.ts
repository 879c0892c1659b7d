import type {Control} from '../control';
import {type Call, Refusal, type Reply, type Router} from '../http';
import type {Queue} from '../world/queues';
import {HUBS} from '../world/story';
import type {World} from '../world/world';

/** This service says in `message` why it refuses. */
function withMessage(answer: () => Reply): Reply {
  try {
    return answer();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return {status: error.status, body: {message: error.message}};
  }
}

export function addQueueService(router: Router, world: World, control: Control): void {
  const {queues} = world;
  const self = (call: Call, userId?: string) => {
    const player = world.caller(call);
    if (userId !== player.id) throw new Refusal(403, 'forbidden', 'Only for yourself');
    return player;
  };

  router.get('/queue/v1/queue/hub/:hubId', call => {
    world.caller(call);
    return {body: {payload: queues.of(call.params.hubId ?? '')}};
  });
  router.get('/queue/v2/player/user/:userId', call => ({
    body: {payload: queues.entryOf(self(call, call.params.userId).id)},
  }));
  router.post('/queue/v2/player', call =>
    withMessage(() => {
      const player = self(call, call.body.playerId);
      if (!world.hubs.get(call.body.entityId).members.has(player.id)) {
        throw new Refusal(403, 'not_a_member', 'Join the hub first');
      }
      const open = queues.of(call.body.entityId).filter(queue => queue.open && !queue.paused);
      if (open.length === 0) throw new Refusal(403, 'closed', 'This queue is closed');
      return {body: {payload: open.map(queue => queues.join(player, queue))}};
    }),
  );
  router.delete('/queue/v1/player/:queueId/:userId', call => {
    const {queueId = '', userId} = call.params;
    queues.leave(self(call, userId).id, queues.get(queueId));
    return {status: 204};
  });

  // As if the player had joined in the app's other places, or on another device.
  control.command('queues/:id/join', ({params, body: {nickname, searchMs}}) =>
    queues.join(world.playerNamed(nickname), queues.get(params.id ?? ''), searchMs),
  );
  control.command('queues/:id/match', ({params, body}) => ({
    id: queues.findMatch(queues.get(params.id ?? ''), body?.pace),
  }));
  control.button({
    group: 'Matches',
    label: 'Find me a match',
    path: 'find-match',
    press(player) {
      queues.join(player, queues.of(HUBS.evening.id)[0] as Queue, 3000);
      return `You are in the queue of ${HUBS.evening.name}. A match is found in three seconds.`;
    },
  });
  control.button({
    group: 'Matches',
    label: 'Make me a captain',
    path: 'captain-match',
    press(player) {
      queues.join(player, queues.captains, 3000);
      return 'In three seconds a match is found in which you pick, vote and report the result.';
    },
  });
  const [emberDuos] = queues.of(HUBS.emberNights.id) as [Queue];
  control.button({
    group: 'Matches',
    label: `Let others queue at ${HUBS.emberNights.name}`,
    path: 'queues/fill',
    press() {
      queues.count(emberDuos, 3);
      return `${emberDuos.noOfPlayers} players wait at ${HUBS.emberNights.name}.`;
    },
  });
  control.button({
    group: 'Matches',
    label: `Close or open the queue of ${HUBS.emberNights.name}`,
    path: 'queues/toggle',
    press() {
      queues.toggle(emberDuos);
      return `The queue of ${HUBS.emberNights.name} is ${emberDuos.open ? 'open' : 'closed'}.`;
    },
  });
}
