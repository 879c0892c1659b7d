/*
 * Feeds XML stanzas through `rootConvertor` into a chat store and checks what other users can and
 * can't change with them. Small helpers build the XML, and `receive` converts it with the store's
 * current state and dispatches the result. Fake timers hold the clock still until a test advances
 * it, so ids and times derived from `Date.now()` can be compared exactly. The first group of tests
 * shares a room with three members and a message by Ann, while the later tests start from a
 * channel that is merely set up.
 */
import {setupChannel} from '#/chat/state/channels/thunks';
import {loadMoreMessages} from '#/chat/state/history/thunks';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {openRoom} from '#/chat/state/rooms/thunks';
import {joinTracker, metaTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import logger from '#/core/log/logger';
import {getTime} from '#/core/time/serverTime';
import {createChatStore, mockChatApi} from '../../../../tests/chatStore';
import {isBufferedPresence, rootConvertor} from './rootConvertor';

const channelId = 'hub-1-general';
const ROOM = `${channelId}@rooms.test`;
const EVE = 'eve@chat.test/pc';
/**
 * Ids have the form of a time in milliseconds followed by three digits, here 1700000000000 and
 * 001, so an id also implies a time.
 */
const HERS = '1700000000000001';

let store: ReturnType<typeof createChatStore>;

function receive(data: string) {
  const result = rootConvertor({data}, store.getState);
  // Ignored stanzas convert to nothing, and a buffered presence is no thunk but is meant for a
  // batch. Neither is dispatched, so a presence changes the store here only if it is converted
  // immediately.
  if (result && !isBufferedPresence(result)) store.dispatch(result as ChatThunk);
}

const message = (from: string, content: string, attributes = '') =>
  `<message from='${from}' type='groupchat' ${attributes}>${content}</message>`;
const makeIqStanza = (from: string, xmlns: string, content: string) =>
  `<iq type='set' from='${from}' xmlns='jabber:client'><query xmlns='${xmlns}'>${content}</query></iq>`;
const makeRoomPresence = (who: string, more = '', {reason = ''} = {}) =>
  `<presence from='${ROOM}/${who}'><x xmlns='http://jabber.org/protocol/muc#user'><item affiliation='member'><reason>${reason}</reason></item></x>${more}</presence>`;
const makeRolesData = (roles: string[]) => `<data xmlns='m'>${JSON.stringify({roles})}</data>`;

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(logger, 'error').mockImplementation();
  mockChatApi(() => ({
    members: [{u: 'me'}, {u: 'ann', v: {n: 'Ann'}}, {u: 'eve', v: {n: 'Eve'}}],
  }));
  store = createChatStore();
  store.dispatch(setupChannel({channelId, channelType: 'HUB'}));
});
afterEach(() => jest.useRealTimers());

describe('stanzas from other users', () => {
  // Prepares targets for the forgeries: Ann's message with the id `HERS` in the room, and a
  // one-to-one message from Eve, so that a chat with her exists too.
  beforeEach(() => {
    const members = ['me', 'ann', 'eve'].map(u => ({u, v: {n: u}}));
    const room = parseMeta({members}, channelId);
    store.dispatch(metaTracker.actions.success({...room, request: {channelId}}));
    receive(makeRoomPresence('me'));
    receive(message(`${ROOM}/ann`, '<body>hers</body>', `mam_id='${HERS}'`));
    receive(`<message from='eve@chat.test/pc' type='chat' id='e'><body>hi</body></message>`);
  });

  const archived = `<archived id='${HERS}'/>`;
  const edit = `<body>forged</body>${archived}<x xmlns='urn:xmpp:mam:muc:edit'/>`;
  const deletion = `<x xmlns='urn:xmpp:mam:tmp'><deleted><item id='${HERS}'/></deleted></x>`;
  // The room itself is the outer sender of such a stanza, and only the inner `from` shows that Eve
  // caused it. A check of the outer address alone would take it for the room's own.
  const relayed = (name: string) =>
    `<x xmlns='http://jabber.org/protocol/muc#user'><${name} from='${EVE}'/></x>`;
  const subbed = `<body>User subbed</body><x xmlns='urn:xmpp:user:metadata:0'><reason>subbed</reason><jid>ann@chat.test</jid><data>{}</data></x>`;
  const joined = `<body>User(s) joined the room</body><x xmlns='urn:xmpp:muc:announcements'><item jid='ann@chat.test'/></x>`;
  const copied = `<forwarded><message from='me@chat.test/pc' to='ann@chat.test' type='chat' id='f'><body>forged</body></message></forwarded>`;
  const pin = `<message from='ann@chat.test' mam_id='${HERS}'><body>b</body></message>`;

  test.each([
    ['replaces a message with an event', message(`${ROOM}/eve`, subbed + archived)],
    ['replaces a message with a new member', message(`${ROOM}/eve`, joined + archived)],
    ['reuses the id of a message', message(`${ROOM}/eve`, `<body>forged</body>${archived}`)],
    [
      'reuses the id of a message in an attribute',
      message(`${ROOM}/eve`, '<body>f</body>', `id='${HERS}'`),
    ],
    ["edits another user's message", message(`${ROOM}/eve`, edit)],
    ['edits a message from outside the room', message(EVE, edit)],
    [
      'edits a message in a declined invitation',
      `<message from='${ROOM}'>${edit}${relayed('decline')}</message>`,
    ],
    [
      'edits a message in an invitation',
      `<message from='${ROOM}'>${edit}${relayed('invite')}</message>`,
    ],
    ["deletes another user's message", message(`${ROOM}/eve`, deletion)],
    ['deletes a message from outside the room', message(EVE, deletion)],
    [
      'deletes a message in a declined invitation',
      `<message from='${ROOM}'>${deletion}${relayed('decline')}</message>`,
    ],
    [
      'reports a mention in a declined invitation',
      `<message from='${ROOM}'><mention><part><stanza-id by='${ROOM}'/></part></mention>${relayed('decline')}</message>`,
    ],
    ['sends a message from outside the room', message(EVE, '<body>forged</body>')],
    [
      'sends a message from another server',
      `<message from='ann@e.test/pc' type='chat'><body>f</body></message>`,
    ],
    ['marks a channel as read', message(EVE, `<read jid='${ROOM}' timestamp='2100-01-01'/>`)],
    [
      'forges a carbon copy of a sent message',
      `<message from='${EVE}'><sent>${copied}</sent></message>`,
    ],
    [
      'forges a carbon copy of a received message',
      `<message from='${EVE}'><received>${copied}</received></message>`,
    ],
    ['pins a message', makeIqStanza(`${ROOM}/eve`, 'urn:xmpp:muc:pin', pin)],
    [
      'mutes a member',
      makeIqStanza(`${ROOM}/eve`, 'urn:xmpp:muc:mute', `<muted jid='ann@chat.test' expire='9'/>`),
    ],
    [
      'changes the unread counts',
      makeIqStanza(EVE, 'xmpp:msgcounters', `<room name='${'1'.repeat(36)}' unread='9'/>`),
    ],
    [
      'changes the conversation list',
      makeIqStanza(EVE, 'jabber:iq:private', `<convs><item jid='a@chat.test'/></convs>`),
    ],
    ['archives a chat', makeIqStanza(EVE, 'urn:xmpp:msg:archive', `<archived user='eve'/>`)],
    [
      "changes the player's subscriptions",
      makeIqStanza(EVE, 'urn:xmpp:user:metadata:0', `<data>{"s":{"gold":{}}}</data>`),
    ],
    [
      "reacts in another user's name",
      makeIqStanza(
        EVE,
        'urn:xmpp:msg:reactions',
        `<add mam_id='${HERS}' id=':a:' jid='ann@chat.test'/>`,
      ),
    ],
    [
      'blocks a user',
      `<iq from='${EVE}' type='set' xmlns='jabber:client'><block xmlns='urn:xmpp:blocking'><item jid='eve@chat.test'/></block></iq>`,
    ],
  ])('are ignored if the sender %s', (_what, stanza) => {
    const before = store.getState();
    receive(stanza);
    // `toEqual` compares contents, so a new but equal state object passes. The comparison covers
    // the whole store, not just the messages.
    expect(store.getState()).toEqual(before);
  });

  // These stanzas are odd, incomplete or errors, but another user caused them, not a fault in the
  // app. The row with `<whim/>`, for example, has to be dropped because of its sender before it
  // reaches the log of unidentified iqs.
  test.each([
    message(`${ROOM}/eve`, '<body>hi</body><error/>'),
    message(`${ROOM}/eve`, '<error><registration-required xmlns="e"/></error>'),
    message(`${ROOM}/eve`, '<body><b/></body>'),
    `<message from='${ROOM}'><error/>${relayed('decline')}</message>`,
    `<message from='${EVE}' type='error'><error/></message>`,
    `<message from='${EVE}' type='normal'><body>hi</body></message>`,
    `<message from='${EVE}'><result><forwarded><message><body><b/></body></message></forwarded></result></message>`,
    message(`${ROOM}/eve`, '<mention/>'),
    message(`${ROOM}/eve`, `<body>hi</body><data timestamp='1'/>`),
    `<presence from='${EVE}'><error/></presence>`,
    `<iq from='${ROOM}/eve' type='error' id='1'><error/></iq>`,
    `<iq from='${ROOM}/eve' type='get' id='1'><whim/></iq>`,
  ])('are not logged as errors: %s', stanza => {
    receive(stanza);
    // The spy is installed by the outer `beforeEach`, which runs first, so errors logged while the
    // room is prepared would fail the test too.
    expect(logger.error).not.toHaveBeenCalled();
  });

  test('are normal messages if they imitate events of the room', () => {
    receive(message(`${ROOM}/eve`, joined, `mam_id='1'`));
    receive(message(`${ROOM}/eve`, subbed, `mam_id='2'`));
    const {messages} = store.getState();
    expect([messages[1], messages[2]]).toMatchObject([{from: 'eve'}, {from: 'eve'}]);
    expect([messages[1]?.eventType, messages[2]?.eventType]).toEqual([undefined, undefined]);
  });

  test.each([
    ['eve', ''],
    ['mallory', ''],
    ['mallory', 'spam'],
  ])('cannot change names, pictures or roles (from %s, reason "%s")', (who, reason) => {
    const {vCards} = store.getState();
    // Roles with the reason `member_meta` are accepted, as Ann's `mod` role at the end proves.
    // Without this, the test would also pass if roles were ignored altogether.
    receive(makeRoomPresence('ann', makeRolesData(['mod']), {reason: 'member_meta'}));
    const card = `<vCard><nickname>Admin</nickname><photo><extval>a.png</extval></photo></vCard>`;
    // During a pending join, the presences of all occupants are stored immediately, not in batches.
    const room = {channelId, channelType: 'HUB', topics: {}} as const;
    store.dispatch(joinTracker.actions.request({...room, recordId: channelId}));
    receive(makeRoomPresence(who, card + makeRolesData(['admin']), {reason}));
    // Requested again so that Ann's next presence also arrives during a pending join. That
    // presence has no roles data and must not take away the role she already has.
    store.dispatch(joinTracker.actions.request({...room, recordId: channelId}));
    receive(makeRoomPresence('ann'));
    const {members, vCards: after} = store.getState();
    expect(after).toEqual(vCards);
    // The remaining role comes from the affiliation in the presence: `member` becomes
    // `hub-1-general_member`, while the `admin` in the data is dropped.
    expect(members[`${channelId}_${who}`]?.roles).toEqual([`${channelId}_member`]);
    expect(members[`${channelId}_ann`]?.roles).toEqual([`${channelId}_member`, `${channelId}_mod`]);
  });

  test('cannot use an id or time from the future', () => {
    // Makes the server's time equal to the phone's, which gives a reference for what counts as the
    // future. The value is in seconds, hence the division.
    store.dispatch(getTime.success('time', {unix_time: Date.now() / 1000}, undefined));
    // Both values name the same moment, since 9999999999999999 microseconds after the start of
    // 1970 is 2286-11-20T17:46:39.999999Z. If such an id were kept, Ann's later message would sort
    // before it.
    const forged = `mam_id='9999999999999999' stamp='2286-11-20T17:46:39.999999Z'`;
    receive(message(`${ROOM}/eve`, '<body>forged</body>', forged));
    receive(message(`${ROOM}/eve`, '<body>forged</body>', `id='x' stamp='soon'`));
    jest.advanceTimersByTime(1000);
    const id = `${Date.now()}000`;
    receive(message(`${ROOM}/ann`, '<body>newest</body>', `mam_id='${id}'`));

    const {channelMessageIds, counters, messages} = store.getState();
    expect(channelMessageIds[channelId]?.at(-1)).toBe(id);
    // The message from the setup, the two forged ones and the newest make 4. The forged messages
    // are thus still stored and counted, just not with their claimed times.
    expect(counters[channelId]).toMatchObject({preview: 'newest', unreadMessages: 4});
    // An unparsable time such as `soon` would give `NaN`, which fails this comparison too.
    for (const {timestamp} of Object.values(messages))
      expect(Date.parse(timestamp)).toBeLessThanOrEqual(Date.now());
  });
});

test('requests only a limited number of vCards for a message with thousands of reactions', () => {
  // Registers the request `q`. Without it, the page below would belong to no channel and be
  // discarded.
  store.dispatch(loadMoreMessages({channelId, queryId: 'q'}));
  const names = Array.from({length: 2000}, (_, n) => `<jid>u${n}@chat.test</jid>`).join('');
  const reactions = `<reactions><item id=':a:'>${names}</item></reactions>`;
  const forged = message(`${ROOM}/eve`, `<body>hi</body>${reactions}`, `mam_id='${HERS}'`);
  receive(`<iq id='q'>${forged}<fin/></iq>`);
  const {messageReactions, vCardsRequests} = store.getState();
  expect(messageReactions[HERS]?.[':a:']).toHaveLength(2000);
  // The parser takes at most 100 reactors from a page and adds the authors, so 200 leaves some
  // room. All 2000 reactions are stored nonetheless.
  expect(Object.keys(vCardsRequests).length).toBeLessThan(200);
  expect(vCardsRequests).toHaveProperty('eve');
});

test("keeps the time and id of a message if the phone's clock is days behind", () => {
  // Without the server's time, the phone can't know that its own clock is wrong.
  store.dispatch(getTime.failure('time', undefined as never, undefined));
  const time = Date.now() + 3 * 24 * 60 * 60 * 1000;
  const stamp = new Date(time).toISOString().replace('Z', '000Z');
  receive(message(`${ROOM}/ann`, '<body>hi</body>', `mam_id='${time}000' stamp='${stamp}'`));
  // The time three days ahead is kept unchanged here, unlike the forged future time in the test
  // above, because no server time contradicts it.
  expect(store.getState().messages[`${time}000`]?.timestamp).toBe(stamp);
});

test('accepts a rejected join only from the room, not from an occupant', async () => {
  const phase = () => selectRoomPhase(store.getState(), {channelId});
  store.dispatch(openRoom({channelId, channelType: 'HUB'}));
  // Advancing by 0 ms lets pending promises settle, such as the mocked API's response, without
  // letting longer timeouts expire.
  await jest.advanceTimersByTimeAsync(0);
  expect(phase()).toBe('joining');
  const refusal = '<error><forbidden/></error>';
  // An occupant's address has the same form as the player's own, with the name after the slash. If
  // this refusal had an effect, Eve could end somebody else's join.
  receive(`<presence from='${ROOM}/eve'>${refusal}</presence>`);
  expect(phase()).toBe('joining');
  receive(`<presence from='${ROOM}/me' type='error'>${refusal}</presence>`);
  expect(phase()).toBe('notMember');
});
