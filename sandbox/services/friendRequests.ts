import type {Control} from '../control';
import type {Router} from '../http';
import type {Player} from '../world/players';
import {crowdIds} from '../world/story';
import type {World} from '../world/world';
import {pageOf} from './paging';

const REQUESTS = '/friend-requests/v1/users/:id/requests';

export function addFriendRequestsService(router: Router, world: World, control: Control): void {
  const {friendships} = world;

  router.get(REQUESTS, call => ({
    body: {payload: pageOf(friendships.requestsTo(world.owner(call)), call)},
  }));
  router.get(`${REQUESTS}/count`, call => ({
    body: {payload: {count: world.owner(call).pending_friend_requests.length}},
  }));
  router.post(REQUESTS, call => {
    const player = world.owner(call);
    const users: string[] = call.body.users;
    for (const id of users) friendships.ask(player, world.player(id));
    return {body: {payload: {users}}};
  });
  router.put(REQUESTS, call => {
    const isAccepted = call.body.action === 'accept';
    const users = friendships.answer(world.owner(call), call.body.users, isAccepted);
    return {body: {payload: {users}}};
  });

  let strangersMet = 0;
  const askedBy = (count: number) => (player: Player) => {
    for (const id of crowdIds(count, strangersMet)) {
      strangersMet += 1;
      friendships.ask(world.player(id), player);
    }
    return `${player.pending_friend_requests.length} friend requests wait for an answer.`;
  };
  const group = 'Friends and teams';
  control.button({
    group,
    label: 'Send me a friend request',
    path: 'friends/ask',
    press: askedBy(1),
  });
  control.button({
    group,
    label: 'Send me 25 of them',
    path: 'friends/ask-many',
    press: askedBy(25),
  });
}
