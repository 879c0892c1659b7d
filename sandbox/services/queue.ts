/*
 * Lets players see, join and leave the queues of hubs, and gives tests and the control page their
 * own ways into the same `world.queues`. The HTTP routes authenticate the caller, and those about
 * one player use `requireSelf`, so nobody can read or change another player's place. The control
 * commands and buttons call the queues directly, without the membership and open-queue checks of
 * the join route.
 */
import type {Control} from '../control';
import {type ApiRequest, type ApiResponse, HttpError, type Router} from '../http';
import type {Queue} from '../world/queues';
import {HUBS} from '../world/story';
import type {World} from '../world/world';

/** Sends errors in this service's own format, which has only a `message`. */
function withErrorMessage(handle: () => ApiResponse): ApiResponse {
  try {
    return handle();
  } catch (error) {
    // Only an `HttpError` carries a status for the client, so anything else is thrown on. `handle`
    // must be synchronous, because this `try` wouldn't catch a rejected promise.
    if (!(error instanceof HttpError)) throw error;
    return {status: error.status, body: {message: error.message}};
  }
}

export function addQueueService(router: Router, world: World, control: Control): void {
  const {queues} = world;
  // A missing `userId` never equals the player's id, so it is refused as well.
  const requireSelf = (request: ApiRequest, userId?: string) => {
    const player = world.authenticate(request);
    if (userId !== player.id)
      throw new HttpError(403, 'forbidden', 'You can do this only for yourself');
    return player;
  };

  router.get('/queue/v1/queue/hub/:hubId', request => {
    world.authenticate(request);
    return {body: {payload: queues.getQueuesByEntity(request.params.hubId ?? '')}};
  });
  router.get('/queue/v2/player/user/:userId', request => ({
    body: {payload: queues.getPlayerStatus(requireSelf(request, request.params.userId).id)},
  }));
  router.post('/queue/v2/player', request =>
    withErrorMessage(() => {
      const player = requireSelf(request, request.body.playerId);
      if (!world.hubs.get(request.body.entityId).members.has(player.id)) {
        throw new HttpError(403, 'not_a_member', 'Join the hub first');
      }
      // The request names a hub, not a queue, so the player joins every queue of the hub that is
      // open and not paused. The payload has one result for each of them, and an empty list would
      // mean nothing was joined, hence the 403.
      const openQueues = queues
        .getQueuesByEntity(request.body.entityId)
        .filter(queue => queue.open && !queue.paused);
      if (openQueues.length === 0) throw new HttpError(403, 'closed', 'This queue is closed');
      return {body: {payload: openQueues.map(queue => queues.join(player, queue))}};
    }),
  );
  router.delete('/queue/v1/player/:queueId/:userId', request => {
    const {queueId = '', userId} = request.params;
    queues.leave(requireSelf(request, userId).id, queues.get(queueId));
    return {status: 204};
  });

  // Lets tests join a queue as if the player had done so on another device.
  control.addCommand('queues/:id/join', ({params, body: {nickname, searchMs}}) =>
    queues.join(world.getPlayerByNickname(nickname), queues.get(params.id ?? ''), searchMs),
  );
  control.addCommand('queues/:id/match', ({params, body}) => ({
    id: queues.findMatch(queues.get(params.id ?? ''), body?.pace),
  }));
  control.addButton({
    group: 'Matches',
    label: 'Find a match for me',
    path: 'find-match',
    press(player) {
      // The cast relies on this hub having at least one queue. The 3000 milliseconds must match
      // the three seconds in the message.
      queues.join(player, queues.getQueuesByEntity(HUBS.evening.id)[0] as Queue, 3000);
      return `You are in the queue of ${HUBS.evening.name}. A match is found in three seconds.`;
    },
  });
  control.addButton({
    group: 'Matches',
    label: 'Find a match with me as captain',
    path: 'captain-match',
    press(player) {
      queues.join(player, queues.captainsQueue, 3000);
      return 'A match is found in three seconds. You pick players, vote and report the result.';
    },
  });
  // Looked up once, when the service is added. Both buttons below change this one object and then
  // read it for their message, so they rely on the queues updating it in place.
  const [emberDuos] = queues.getQueuesByEntity(HUBS.emberNights.id) as [Queue];
  control.addButton({
    group: 'Matches',
    label: `Add players to the queue of ${HUBS.emberNights.name}`,
    path: 'queues/fill',
    press() {
      queues.changePlayerCount(emberDuos, 3);
      return `${emberDuos.noOfPlayers} players are in the queue of ${HUBS.emberNights.name}.`;
    },
  });
  control.addButton({
    group: 'Matches',
    label: `Close or open the queue of ${HUBS.emberNights.name}`,
    path: 'queues/toggle',
    press() {
      queues.toggle(emberDuos);
      return `The queue of ${HUBS.emberNights.name} is ${emberDuos.open ? 'open' : 'closed'}.`;
    },
  });
}
