/*
 * Connects friend request routes and two control buttons to `friendships`. The routes work on the
 * player that `world.authorizeOwner` returns for the request. The buttons go the other way: they
 * let crowd players send requests to the player who presses them.
 */
import type {Control} from '../control';
import type {Router} from '../http';
import type {Player} from '../world/players';
import {getCrowdIds} from '../world/story';
import type {World} from '../world/world';
import {getPage} from './getPage';

const REQUESTS = '/friend-requests/v1/users/:id/requests';

export function addFriendRequestsService(router: Router, world: World, control: Control): void {
  const {friendships} = world;

  router.get(REQUESTS, request => ({
    body: {
      payload: getPage(friendships.getReceivedRequests(world.authorizeOwner(request)), request),
    },
  }));
  router.get(`${REQUESTS}/count`, request => ({
    body: {payload: {count: world.authorizeOwner(request).pending_friend_requests.length}},
  }));
  router.post(REQUESTS, request => {
    const player = world.authorizeOwner(request);
    const users: string[] = request.body.users;
    for (const id of users) friendships.sendRequest(player, world.getPlayer(id));
    return {body: {payload: {users}}};
  });
  router.put(REQUESTS, request => {
    // An action other than `accept`, or a missing one, counts as a refusal.
    const isAccepted = request.body.action === 'accept';
    const users = friendships.answerRequests(
      world.authorizeOwner(request),
      request.body.users,
      isAccepted,
    );
    return {body: {payload: {users}}};
  });

  // Both buttons share this counter, so each press continues in the crowd where the last one
  // stopped.
  let usedCrowdCount = 0;
  const sendRequests = (count: number) => (player: Player) => {
    // The arguments are evaluated once, before the loop, so raising the counter inside doesn't
    // shift the current batch. If the first press yields one id, a press for 25 then passes 25 and
    // 1.
    for (const id of getCrowdIds(count, usedCrowdCount)) {
      usedCrowdCount += 1;
      friendships.sendRequest(world.getPlayer(id), player);
    }
    return `${player.nickname} has ${player.pending_friend_requests.length} pending friend requests.`;
  };
  const group = 'Friends and teams';
  control.addButton({
    group,
    label: 'Send me a friend request',
    path: 'friends/ask',
    press: sendRequests(1),
  });
  control.addButton({
    group,
    label: 'Send me 25 friend requests',
    path: 'friends/ask-many',
    press: sendRequests(25),
  });
}
