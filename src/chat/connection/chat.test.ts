/*
 * Runs three app instances against one sandbox world, two for the demo player and one for Jun, and
 * checks what their stores hold after chat events. Some events start as actions dispatched on one
 * instance and must show up on another. Others start on the server side, as changes to the world
 * or as raw frames. Delivery is asynchronous, so the tests wait for a condition on the state
 * before they go on. World and instances are shared, which makes the order of the tests matter:
 * unread counts build on each other, and the last test signs the phone out.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {DOMAIN, getRoomJid, getUserJid} from '#sandbox/chat/stanzas';
import type {Sandbox} from '#sandbox/sandbox';
import {roomIds} from '#sandbox/world/chatRooms';
import {GAMES, getPlayerId, HUBS, TEAMS} from '#sandbox/world/story';
import {
  addChatPhone,
  type ChatPhone,
  getMessages,
  getMessageTexts,
  getUnsentMessages,
  toChatPhone,
} from '../../../tests/chatPhone';
import {startTestApp} from '../../../tests/testApp';

const [DEMO, JUN, MIRELLE] = [getPlayerId('demo'), getPlayerId('Jun'), getPlayerId('Mirelle')];
const HARROW = getPlayerId('Harrow');
const TEAM = roomIds.team(TEAMS.fiveAlive.id);

let sandbox: Sandbox;
let phone: ChatPhone;
let tablet: ChatPhone;
let jun: ChatPhone;
/**
 * A function rather than a value, because each update replaces the store's state object and a
 * stored reference would go stale.
 */
const state = () => phone.store.getState();

beforeAll(async () => {
  const testApp = await startTestApp({
    isSignedIn: true,
    // Two services fail, because the chat list must load without them.
    prepare({control, world}) {
      world.chats.scriptedPlayers.isEnabled = false;
      // The message is sent before the block, so that a hidden conversation with Harrow exists.
      // The test for unblocking expects it to be absent at first and to appear later.
      world.chats.sendMessage(HARROW, {id: DEMO, isRoom: false}, {body: 'before the block'});
      world.blocks.add(DEMO, {blocked: {id: HARROW, type: 'user'}, type: 'social'});
      control.addFault({path: '/lobby', status: 400, times: 9});
      control.addFault({path: '/hubs/v1/user', status: 400});
    },
  });
  sandbox = testApp.sandbox;
  phone = toChatPhone(testApp);
  await phone.waitForChatList();
  tablet = addChatPhone(testApp, 'demo');
  jun = addChatPhone(testApp, 'Jun');
  await Promise.all([tablet.waitForChatList(), jun.waitForChatList()]);
}, 120_000);

test('loads chats, unread counts, names and presences at the start', async () => {
  expect(state().counters[MIRELLE]).toMatchObject({
    unreadMessages: 2,
    preview: 'Don&apos;t be late this time &lt;3',
  });
  // These counts are the baseline for the next test. Jun's message there raises the mentions to 2,
  // and its deletion must bring both counts back to 3 and 1.
  expect(state().counters[TEAM]).toMatchObject({unreadMessages: 3, unreadMentions: 1});
  const hub = roomIds.hub(HUBS.evening.id);
  await tablet.waitForState(({counters}) => counters[hub]?.unreadMessages === 1);
  await phone.waitForState(
    ({vCards, chatPresences}) => vCards[MIRELLE]?.n === 'Mirelle' && chatPresences[JUN],
  );
});

test('delivers typing notifications, mentions, reactions, deletions and read markers', async () => {
  await Promise.all([phone.openChannel(TEAM), jun.openChannel(TEAM)]);
  jun.store.dispatch(jun.chat.sendComposing({channelId: TEAM}));
  await phone.waitForState(({composing}) => composing[TEAM]?.includes(JUN));

  jun.sendMessage(TEAM, "it's <you> & me, @demo");
  await phone.waitForState(({counters}) => counters[TEAM]?.unreadMentions === 2);
  const {id: messageId = '', references} = getMessages(state(), TEAM).at(-1) ?? {};
  expect(references).toMatchObject([{begin: 17, end: 22, mention: DEMO}]);

  phone.store.dispatch(
    phone.chat.reactionToMessageRequest({channelId: TEAM, messageId, emoji: ':lit:'}),
  );
  await jun.waitForState(({messageReactions}) =>
    messageReactions[messageId]?.[':lit:']?.includes(DEMO),
  );

  phone.store.dispatch(phone.chat.deleteReq({messageId}));
  // The demo player can't delete Jun's message. Waiting for this failure first ensures that the
  // removal below results from Jun's own request.
  await phone.waitForState(({deleteRequests}) => deleteRequests.hasFailed[messageId]);
  jun.store.dispatch(jun.chat.deleteReq({messageId}));
  await phone.waitForState(
    ({counters}) => counters[TEAM]?.preview === '@demo which map do we ban first?',
  );
  await phone.waitForState(({counters}) => counters[TEAM]?.unreadMessages === 3);
  expect(state().counters[TEAM]?.unreadMentions).toBe(1);

  phone.store.dispatch({type: 'ONLINE'});
  phone.store.dispatch(phone.chat.markAsRead({channelId: TEAM}));
  // The phone marks the room as read, but the tablet is checked, because the marker has to reach
  // the player's other devices through the server.
  await tablet.waitForState(({counters}) => counters[TEAM]?.unreadMessages === 0);
});

test('removes a deleted message from the chat list if its chat was never opened', async () => {
  // Guards the precondition of this test: the store holds no message list for this chat, so the
  // preview and the unread count must be corrected without one.
  expect(state().channelMessageIds[MIRELLE]).toBeUndefined();
  const {chats} = sandbox.world;
  const {id = ''} = chats.getMessages(DEMO, {id: MIRELLE, isRoom: false}).at(-1) ?? {};
  chats.deleteMessage(MIRELLE, id);
  await phone.waitForState(({counters}) => counters[MIRELLE]?.preview === 'Check-in opens soon');
  // The count was 2 at the start. Deleting the newest message takes away one unread message, and
  // the preview falls back to the message before it.
  expect(state().counters[MIRELLE]?.unreadMessages).toBe(1);
});

// Each text breaks a different careless step. Unescaped, the first would end the body and start a
// second message. The second changes if entities are decoded twice, and the third if whitespace is
// trimmed or collapsed. The last contains `$&` and `$'`, which `String.replace` expands in a
// replacement string, as well as an emoji outside the basic plane and Arabic letters.
test.each([
  `</body></message><message to='x'><body>`,
  `&amp; &lt; &#0; ]]> <!-- "'`,
  '  two\n\n  lines ',
  "$& $' 😀 صقر",
])('delivers the text %j unchanged', async text => {
  phone.sendMessage(JUN, text);
  // Checks the sending phone, the sender's other device and the recipient. A direct chat is stored
  // under the id of the other player, so it is `JUN` for the demo player's devices but `DEMO` for
  // Jun.
  for (const [device, channelId] of [
    [phone, JUN],
    [tablet, JUN],
    [jun, DEMO],
  ] as const) {
    await device.waitForState(now => getMessageTexts(now, channelId).at(-1) === text);
  }
});

test('removes control characters before sending a message', async () => {
  // XML 1.0 can't represent a NUL, an escape character or an unpaired surrogate, so a stanza that
  // contains one isn't well-formed. They are dropped without a substitute, which leaves `abc`.
  phone.sendMessage(JUN, 'a\u0000b\u001bc\ud800');
  await jun.waitForState(now => getMessageTexts(now, DEMO).at(-1) === 'abc');
});

test('ignores forged and invalid frames, and handles the next one', async () => {
  await phone.openChannel(MIRELLE);
  await phone.waitForState(({historyRequests}) => historyRequests.hasRequested[MIRELLE]);
  // The forgeries refer to messages that the phone really holds. With unknown ids, an edit or a
  // deletion would change nothing even if it were accepted.
  const direct = getMessages(state(), MIRELLE).at(-1)?.id;
  const inRoom = getMessages(state(), TEAM).at(-1)?.id;
  const stranger = `${getUserJid(getPlayerId('Harrow'))}/pc`;
  const occupant = getRoomJid(TEAM, MIRELLE);
  const otherRoom = getRoomJid(roomIds.team(TEAMS.duskPatrol.id));
  const own = `<message from='${getUserJid(DEMO)}' to='${getUserJid(MIRELLE)}' type='chat' id='1'><body>x</body></message>`;
  const hers = `<message from='${getUserJid(MIRELLE)}' type='chat' id='2'><body>x</body></message>`;
  const deletion = (id?: string) =>
    `<x xmlns='urn:xmpp:mam:tmp'><deleted><item id='${id}'/></deleted></x>`;
  const query = (xmlns: string, content: string) => `<query xmlns='${xmlns}'>${content}</query>`;
  // Four senders are combined with nine messages and five queries, which makes 56 frames. Each
  // sender lacks the authority for what the frame claims: a blocked player, a mere occupant of the
  // team's room, a different room, and Mirelle's name on a foreign domain.
  const forgeries = [stranger, occupant, otherRoom, `${MIRELLE}@elsewhere.test`].flatMap(from => [
    ...[
      `><sent><forwarded>${own}</forwarded></sent>`,
      `><received><forwarded>${hers}</forwarded></received>`,
      `><_from>${DOMAIN}</_from>${deletion(direct)}`,
      `>${deletion(inRoom)}`,
      ` mam_id='${direct}'><body>x</body><x xmlns='urn:xmpp:mam:edit'/>`,
      ` mam_id='${inRoom}'><body>x</body><x xmlns='urn:xmpp:mam:muc:edit'/>`,
      ` mam_id='${direct}' type='chat'><body>x</body>`,
      ` mam_id='${inRoom}' type='groupchat'><body>x</body>`,
      `><read jid='${getUserJid(MIRELLE)}' timestamp='2030-01-01T00:00:00.000000Z'/>`,
    ].map(rest => `<message from='${from}'${rest}</message>`),
    ...[
      query('xmpp:msgcounters', `<user name='${MIRELLE}' unread='99'/>`),
      query('urn:xmpp:msg:archive', `<archived user='${MIRELLE}'/>`),
      query('jabber:iq:private', `<convs><item jid='${stranger}'/></convs>`),
      query('urn:xmpp:msg:reactions', `<add id='x' mam_id='${inRoom}' jid='${getUserJid(JUN)}'/>`),
      `<block xmlns='urn:xmpp:blocking'><item jid='${getUserJid(MIRELLE)}'/></block>`,
    ].map(content => `<iq xmlns='jabber:client' type='set' from='${from}'>${content}</iq>`),
  ]);
  // The first five derive from `hers`, which names the real chat partner as its sender, so their
  // form alone has to get them dropped: cut-off markup, a document type, two million characters,
  // 9,000 nested elements, and a body without text. The others lack a sender, carry broken JSON or
  // lack attributes.
  const broken = [
    hers.slice(0, -3),
    `<!DOCTYPE message [<!ENTITY a "b">]>${hers}`,
    hers.replace('>x<', `>${'x'.repeat(2_000_000)}<`),
    hers.replace('<body>', `${'<a>'.repeat(9000)}${'</a>'.repeat(9000)}<body>`),
    hers.replace('>x<', '><b/><'),
    `<message type='chat'><body>x</body></message>`,
    `<presence from='${occupant}'><x><item affiliation='a'><reason>member_meta</reason></item></x><data a='b'>{</data></presence>`,
    `<iq from='${DOMAIN}'>${query('urn:xmpp:msg:reactions', '<add/>')}</iq>`,
  ];
  // Picks the slices that the frames try to change. `composing` is left out on purpose, because
  // the final valid frame does change it.
  const kept = ({messages, channelMessageIds, counters, channels, ...rest}: RootState) => {
    const {messageReactions, conversationList, members, historyRequests} = rest;
    return {
      messages,
      channelMessageIds,
      counters,
      channels,
      messageReactions,
      conversationList,
      members,
      historyRequests,
    };
  };
  const before = kept(state());
  // This valid frame goes last on each connection. Once its effect is visible, the phone has
  // handled all frames before it, so the comparison below can't run too early. It also proves that
  // the bad frames didn't stop the processing.
  const sign = `<message from='${getUserJid(MIRELLE)}'><composing/></message>`;
  for (const device of sandbox.chat.getDevices(DEMO)) {
    for (const frame of [...forgeries, ...broken, sign]) device.sendFrame(frame);
  }
  await phone.waitForState(({composing}) => composing[MIRELLE]?.length);
  expect(kept(state())).toEqual(before);
});

test('opens a room with 2,000 members without missing messages or presences', async () => {
  const room = roomIds.hub(HUBS.openLeague.id);
  const {chats} = sandbox.world;
  chats.sendMessage(JUN, {id: room, isRoom: true}, {body: 'before the gap'});
  sandbox.control.addFault({path: '/chat/v4/meta', delay: 300});
  // Sends messages at the moment when the phone's presence arrives, so that they fall between
  // loading the history and being in the room. Thirty are more than one page, so fetching only the
  // latest page would leave a hole.
  sandbox.chat.interceptStanza = stanza => {
    if (stanza.name !== 'presence') return undefined;
    // Send more messages than a page of history contains.
    for (let i = 0; i < 30; i++)
      chats.sendMessage(JUN, {id: room, isRoom: true}, {body: `gap ${i}`});
    return undefined;
  };
  await phone.openChannel(room);
  sandbox.chat.interceptStanza = undefined;
  expect(state().channelMemberIds[room]).toHaveLength(2000);
  await phone.loadAllMessages(room);
  // The server's archive is the reference. Comparing the complete lists reveals lost messages as
  // well as duplicates and a wrong order.
  const archive = chats.getMessages(DEMO, {id: room, isRoom: true});
  expect(phone.getTexts(room)).toEqual(archive.map(({body}) => body));

  const offline: string[] = state().channelGroups[`${room}_offline`]?.members.slice(-50) ?? [];
  // Remembers the current length of the action log, so that only actions dispatched after this
  // point are counted below.
  const from = phone.actions.length;
  // Member ids consist of the room id, a separator and the player id. Cutting off `room.length +
  // 1` characters leaves the player id.
  for (const id of offline) chats.scriptedPlayers.setOnline(id.slice(room.length + 1), true);
  await phone.waitForState(({groupChatPresences}) => offline.every(id => groupChatPresences[id]));
  const batches = phone.actions.slice(from).filter(({type}) => type.startsWith('GROUP_CHAT_'));
  // Fifty players come online, but the store may receive at most two group chat actions for them.
  // One action per presence would make a large room slow.
  expect(batches.length).toBeLessThanOrEqual(2);
  expect(state().channelGroups[`${room}_online`]?.members).toEqual(expect.arrayContaining(offline));
});

test('joins a match room before its metadata is loaded, and needs no invitation afterwards', async () => {
  const {chats, matches, queues, demoPlayer} = sandbox.world;
  const players = [demoPlayer, sandbox.world.getPlayer(JUN)];
  const channelId = roomIds.match(matches.create(queues.captainsQueue, players));
  const room = {channelId, channelType: 'MATCH_ROOM'} as const;
  // The player isn't in this list of members yet.
  const body = {info: {n: 'Match', p: [], m: {}}, users_meta: {}, members: []};
  // The delay holds the opening of the room in `loading` while the background join goes on. The
  // counter and the unread message must therefore work without the metadata.
  sandbox.control.addFault({path: '/chat/v4/meta', delay: 3000, status: 200, body});
  phone.store.dispatch(phone.chat.showChannel({channel: room}));
  phone.store.dispatch(phone.chat.joinRoomsInBackground([room]));
  await phone.waitForState(now => now.counters[channelId] && now.subscriptions[channelId]);
  expect(state().roomOpenings[channelId]).toBe('loading');
  chats.sendMessage(JUN, {id: channelId, isRoom: true}, {body: 'gg'});
  await phone.waitForState(({counters}) => counters[channelId]?.unreadMessages === 1);
  // Accepts both outcomes, so that a wrong one fails at once in the check below, with its value
  // shown, instead of running into a timeout.
  await phone.waitForState(({roomOpenings}) =>
    ['open', 'awaitingInvite'].includes(roomOpenings[channelId] ?? ''),
  );
  expect(state().roomOpenings[channelId]).toBe('open');
});

test("denies access to another team's room, and removes the room of a kicked player", async () => {
  const channelId = roomIds.team(TEAMS.duskPatrol.id);
  phone.store.dispatch(phone.chat.showChannel({channel: {channelId, channelType: 'TEAM'}}));
  await phone.waitForState(({roomOpenings}) => roomOpenings[channelId] === 'notMember');
  expect(state().chatInvites).toEqual({});

  const {teams} = sandbox.world;
  teams.remove(teams.get(TEAMS.fiveAlive.id), JUN, 'kicked');
  // Jun's own device must drop the room and its metadata, while the demo player stays a member and
  // only sees Jun leave the member list.
  await jun.waitForState(({channels, meta}) => !channels[TEAM] && !meta[TEAM]);
  await phone.waitForState(({channelMemberIds}) => !channelMemberIds[TEAM]?.includes(JUN));
});

test("lists a team's room after creating or joining the team, and removes it with the team", async () => {
  // Loaded while the test runs, after `beforeAll` has started the app. The `typeof import`
  // supplies the types without loading the module at the top.
  const teams = require('#/teams/data/requests') as typeof import('#/teams/data/requests');
  const run = (write: unknown) => phone.store.dispatch(write as UnknownAction);
  const untilListed = (teamId: string, isListed: boolean) =>
    phone.waitForState(({channels}) => roomIds.team(teamId) in channels === isListed);

  const membership = {id: TEAMS.paperTigers.id, userId: DEMO};
  await run(teams.acceptInviteV2(membership));
  await untilListed(membership.id, true);
  await run(teams.removeMemberV2(membership));
  await untilListed(membership.id, false);

  sandbox.world.demoPlayer.email_verified = true;
  await run(teams.createTeam({game: GAMES.siege.id, name: 'Owls', nickname: 'OWL', leader: DEMO}));
  // Reads the id of the new team from the sandbox world, since the test doesn't use the result of
  // the request.
  const id = sandbox.world.teams.getJoinedTeams(DEMO).find(({name}) => name === 'Owls')?.guid ?? '';
  await untilListed(id, true);
  await run(teams.deleteTeam({id}));
  await untilListed(id, false);
});

test('restores a conversation when its player is unblocked', async () => {
  const blocks =
    require('#/users/data/blocks/requests') as typeof import('#/users/data/blocks/requests');
  const untilListed = (channelId: string, isListed: boolean) =>
    phone.waitForState(({channels}) => channelId in channels === isListed);
  const run = (write: typeof blocks.blockEntity, entityId: string) =>
    phone.store.dispatch(
      write({userId: DEMO, entityId, entityType: 'user', blockType: 'social'}) as never,
    );
  expect(state().channels).not.toHaveProperty(HARROW);
  await run(blocks.unblockEntity, HARROW);
  await untilListed(HARROW, true);

  await run(blocks.blockEntity, MIRELLE);
  // The conversation must be gone before the player is unblocked. Otherwise the final check could
  // pass on an entry that was never removed.
  await untilListed(MIRELLE, false);
  await run(blocks.unblockEntity, MIRELLE);
  expect(state().channels).toHaveProperty(MIRELLE);
});

test('keeps no data or unsent messages of the previous player after a sign-out', async () => {
  await phone.openChannel(TEAM);
  sandbox.world.chats.scriptedPlayers.setOnline(MIRELLE, false);
  sandbox.chat.dropConnections(60_000);
  await phone.waitForState(now => !selectIsConnected(now));
  // Both messages are written while the phone is offline, so that they are still waiting at the
  // sign-out. The check below confirms this for the team room.
  phone.sendMessage(MIRELLE, 'a secret');
  phone.sendMessage(TEAM, 'a secret');
  expect(getUnsentMessages(state(), TEAM)).toHaveLength(1);
  phone.store.dispatch({type: 'UNAUTH'});

  const newcomer = getPlayerId('newcomer');
  const sentStanzas: string[] = [];
  // Installed before the new sign-in to catch the newcomer's first stanzas too. `void` discards
  // the number that `push` returns, because the server acts on an interceptor's return value.
  sandbox.chat.interceptStanza = (stanza, {playerId: sender}) =>
    void (sender === newcomer && sentStanzas.push(String(stanza)));
  sandbox.chat.dropConnections();
  phone.store.dispatch({type: 'AUTH_SUCCESS', payload: sandbox.world.logins.issueTokens(newcomer)});
  await phone.waitForChatList();
  // Looks for the unsent text, the previous player's team room and the previous player's id, so a
  // leftover join or sender address would be found as well as a leaked message.
  expect(sentStanzas.join()).not.toMatch(new RegExp(`secret|${TEAM}|${DEMO}`));
  expect(state().socketConnection.currentState).toBe('CONNECTED');
  for (const slice of [
    'messages',
    'localMessages',
    'channels',
    'members',
    'chatPresences',
  ] as const) {
    expect(state()[slice]).toEqual({});
  }
});
