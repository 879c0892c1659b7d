/*
 * Connects the chat's HTTP routes and the sandbox's controls with the same chat data and server.
 * Routes authenticate the request and then read rooms and vCards from `world.chats`. Commands and
 * buttons either send messages through `chats`, as if a player had written them, or disturb the
 * connections of `server` so that the app's reconnecting can be tried out.
 */
import type {ChatServer} from '../chat/server';
import type {Control} from '../control';
import {HttpError, type Router} from '../http';
import {roomIds} from '../world/chatRooms';
import {getPlayerId, HUBS} from '../world/story';
import type {World} from '../world/world';

const GROUP = 'Chat';

/** Adds the chat's REST service, and commands and buttons that control the XMPP server. */
export function addChatService(router: Router, world: World, control: Control, server: ChatServer) {
  const {chats} = world;

  // Also return rooms that the player isn't in, because the app checks `members` itself.
  router.get('/chat/v4/meta/:id', request => {
    world.authenticate(request);
    const room = chats.findRoom(request.params.id ?? '');
    if (!room) return {status: 404, body: {error_code: 'room_not_found'}};
    const members = room.memberIds.map(id => ({
      u: id,
      o: chats.isOnline(id),
      m: {roles: room.getRoleIds(id)},
      v: chats.getVCard(id),
    }));
    // A room without `roles` gets no `room_meta`, not even its organizer.
    const room_meta = room.roles && {organizer_id: room.organizerId, roles: room.roles};
    return {body: {info: {n: room.name, p: [], m: {}}, room_meta, users_meta: {}, members}};
  });

  router.get('/chat/vcards/:id', request => {
    world.authenticate(request);
    return {body: chats.getVCard(request.params.id ?? '')};
  });

  router.post('/chat/vcards', request => {
    world.authenticate(request);
    // Unknown IDs are left out instead of failing the whole request, so the answer can have fewer
    // vCards than were asked for.
    const knownIds = (request.body as string[]).filter(id => world.findPlayer(id));
    return {body: Object.fromEntries(knownIds.map(id => [id, chats.getVCard(id)]))};
  });

  // Players create lobbies only in the desktop app. Nobody in the sandbox is in a lobby.
  router.post('/lobby/v4/lobbies/self', request => {
    world.authenticate(request);
    return {body: {}};
  });

  // `downFor` is in milliseconds, as the button for 15 seconds passes 15,000.
  control.addCommand('chat/drop', ({body}) => server.dropConnections(body?.downFor));
  // The setting lasts beyond this command, until one with `isRefusing: false` lifts it.
  control.addCommand('chat/refuse', ({body}) => {
    server.isRejectingTokens = body.isRefusing;
  });
  control.addCommand('chat/say', ({body: {from, to, room, text}}) => {
    // A `room` takes precedence. The nickname in `to` is only looked up without one, so messages
    // to rooms can omit it.
    const channel = {id: room ?? world.getPlayerByNickname(to).id, isRoom: Boolean(room)};
    return {
      id: chats.sendMessage(world.getPlayerByNickname(from).id, channel, {body: text}).message.id,
    };
  });

  control.addButton({
    group: GROUP,
    label: 'Send me a message from a friend',
    path: 'chat/message',
    press(player) {
      const [friendId] = player.friends;
      if (!friendId)
        throw new HttpError(409, 'no_friends', `${player.nickname} has no friends yet.`);
      chats.sendMessage(
        friendId,
        {id: player.id, isRoom: false},
        {body: 'Are you up for a match?'},
      );
      return `${world.getPlayer(friendId).nickname} has sent ${player.nickname} a message.`;
    },
  });
  control.addButton({
    group: GROUP,
    label: `Send 50 messages to ${HUBS.openLeague.name}`,
    path: 'chat/burst',
    press() {
      const channel = {id: roomIds.hub(HUBS.openLeague.id), isRoom: true};
      for (let i = 1; i <= 50; i++) {
        const author = getPlayerId(i % 2 ? 'Corvid' : 'Wren');
        // The timers are all set at once and 100 ms apart: message 1 is due after 0.1 seconds,
        // message 50 after 5. The press therefore returns before the messages are sent. Odd and
        // even numbers have different authors.
        world.setTimer(i * 100, () =>
          chats.sendMessage(author, channel, {body: `Push-up number ${i}`}),
        );
      }
      return `The chat of ${HUBS.openLeague.name} receives 50 messages within five seconds.`;
    },
  });
  control.addButton({
    group: GROUP,
    label: 'Cut the chat for 15 seconds',
    path: 'chat/cut',
    press() {
      server.dropConnections(15_000);
      return 'The chat is offline. Messages that you write now are sent when it is back.';
    },
  });
  control.addButton({
    group: GROUP,
    label: 'Freeze my chat connection',
    path: 'chat/stall',
    press(player) {
      // This is limited to the player who pressed the button, whereas the cut above names no
      // player.
      server.stallConnections(player.id);
      return 'Your chat connection is dead but still open. The app notices this at its next ping.';
    },
  });
}
