import type {ChatServer} from '../chat/server';
import type {Control} from '../control';
import {Refusal, type Router} from '../http';
import {roomIds} from '../world/chatRooms';
import {HUBS, playerId} from '../world/story';
import type {World} from '../world/world';

const GROUP = 'Chat';

/** The chat's REST host, and what steers its server. */
export function addChatService(router: Router, world: World, control: Control, server: ChatServer) {
  const {chats} = world;

  // Anybody may look into a room: the app finds out from the list that the player is no member.
  router.get('/chat/v4/meta/:id', call => {
    world.caller(call);
    const room = chats.findRoom(call.params.id ?? '');
    if (!room) return {status: 404, body: {error_code: 'room_not_found'}};
    const members = room.memberIds.map(id => ({
      u: id,
      o: chats.isOnline(id),
      m: {roles: room.rolesOf(id)},
      v: chats.cardOf(id),
    }));
    const room_meta = room.roles && {organizer_id: room.organizerId, roles: room.roles};
    return {body: {info: {n: room.name, p: [], m: {}}, room_meta, users_meta: {}, members}};
  });

  router.get('/chat/vcards/:id', call => {
    world.caller(call);
    return {body: chats.cardOf(call.params.id ?? '')};
  });

  router.post('/chat/vcards', call => {
    world.caller(call);
    const known = (call.body as string[]).filter(id => world.findPlayer(id));
    return {body: Object.fromEntries(known.map(id => [id, chats.cardOf(id)]))};
  });

  // Parties are made on the desktop. Nobody of this world is in one.
  router.post('/lobby/v4/lobbies/self', call => {
    world.caller(call);
    return {body: {}};
  });

  control.command('chat/drop', ({body}) => server.drop(body?.downFor));
  control.command('chat/refuse', ({body}) => {
    server.isRefusing = body.isRefusing;
  });
  control.command('chat/say', ({body: {from, to, room, text}}) => {
    const channel = {id: room ?? world.playerNamed(to).id, isRoom: Boolean(room)};
    return {id: chats.post(world.playerNamed(from).id, channel, {body: text}).message.id};
  });

  control.button({
    group: GROUP,
    label: 'A friend writes to me',
    path: 'chat/message',
    press(player) {
      const [friendId] = player.friends;
      if (!friendId) throw new Refusal(409, 'no_friends', `${player.nickname} has no friends yet.`);
      chats.post(friendId, {id: player.id, isRoom: false}, {body: 'Are you up for a match?'});
      return `${world.player(friendId).nickname} has written to ${player.nickname}.`;
    },
  });
  control.button({
    group: GROUP,
    label: 'Fifty messages in the big room',
    path: 'chat/burst',
    press() {
      const channel = {id: roomIds.hub(HUBS.openLeague.id), isRoom: true};
      for (let i = 1; i <= 50; i++) {
        const author = playerId(i % 2 ? 'Corvid' : 'Wren');
        world.after(i * 100, () => chats.post(author, channel, {body: `Push-up number ${i}`}));
      }
      return `For five seconds ${HUBS.openLeague.name} is very busy.`;
    },
  });
  control.button({
    group: GROUP,
    label: 'Cut the chat for 15 seconds',
    path: 'chat/cut',
    press() {
      server.drop(15_000);
      return 'The chat server is away. What is written meanwhile goes out when it is back.';
    },
  });
  control.button({
    group: GROUP,
    label: 'Let my chat die silently',
    path: 'chat/stall',
    press(player) {
      server.stall(player.id);
      return 'Nothing passes any more. The app finds out at its next ping.';
    },
  });
}
