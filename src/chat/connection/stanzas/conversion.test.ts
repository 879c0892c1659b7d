/*
 * Feeds raw stanzas to `rootConvertor` and checks the identified types, the resulting store state,
 * the frames sent in reply and the logged errors, all without a network. `receive` converts one
 * frame and dispatches the result to the store, which `beforeEach` builds afresh with one hub
 * channel and the member `ann`. To test responses, `sendRequest` dispatches a thunk and reads the
 * id of its stanza from `store.frames`, and the test then answers under that id. Presences,
 * messages and IQs have their own groups, followed by tests for pings and for what may be logged.
 */
import {setupChannel} from '#/chat/state/channels/thunks';
import {archiveConversation} from '#/chat/state/channels/trackers';
import {reconnectedAction} from '#/chat/state/connectionState';
import {loadMoreMessages} from '#/chat/state/history/thunks';
import {sendMessage} from '#/chat/state/messages/thunks';
import * as operations from '#/chat/state/operations/trackers';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {subscribe} from '#/chat/state/rooms/thunks';
import {metaTracker, updateSubscriptionTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import logger from '#/core/log/logger';
import {createChatStore, mockChatApi} from '../../../../tests/chatStore';
import {parseStanza, type Stanza} from '../xml';
import {microSecondTimeStringToNumber} from './messageParsers';
import * as presences from './presences';
import {isBufferedPresence, rootConvertor} from './rootConvertor';

const channelId = 'hub-1-general';
const ROOM = `${channelId}@rooms.test`;
const STAMP = '2017-05-17T16:48:23.039838Z';

let store: ReturnType<typeof createChatStore>;
let loggedErrors: jest.SpyInstance;
const state = () => store.getState();

/**
 * Returns the result of the conversion even if it isn't dispatched, so that tests can check it.
 * Null has nothing to dispatch, and buffered presences are left out here.
 */
function receive(data: string) {
  const result = rootConvertor({data}, store.getState);
  if (result && !isBufferedPresence(result)) store.dispatch(result as ChatThunk);
  return result;
}

/** Sends a request and returns the id of its stanza. */
function sendRequest(thunk: ChatThunk<unknown>): string | undefined {
  store.dispatch(thunk);
  // Takes the last frame, so the thunk must send its stanza synchronously and send nothing after
  // it.
  return parseStanza(store.frames.at(-1) ?? '')?.asJson._id;
}

/**
 * `who` is appended to the address of the room. An empty string therefore makes the room itself
 * the sender, and "/ann" one of its occupants.
 */
const makeRoomMessage = (
  content: string,
  attributes = `mam_id='1' stamp='${STAMP}'`,
  who = '/ann',
) => `<message from='${ROOM}${who}' type='groupchat' ${attributes}>${content}</message>`;
const makeIqEvent = (from: string, xmlns: string, content: string) =>
  `<iq type='set' from='${from}'><query xmlns='${xmlns}'>${content}</query></iq>`;

beforeEach(() => {
  jest.useFakeTimers();
  // Spying on a method that is already spied on returns the same spy, so `mockClear` drops the
  // calls that earlier tests have logged.
  loggedErrors = jest.spyOn(logger, 'error').mockClear();
  mockChatApi(() => ({}));
  store = createChatStore();
  store.dispatch(setupChannel({channelId, channelType: 'HUB'}));
  // Makes `ann` a known member with a vCard, while `bob` stays unknown. Several tests depend on
  // this difference.
  const room = parseMeta({members: [{u: 'ann', v: {n: 'Ann', a: 'ann.png'}}]}, channelId);
  store.dispatch(metaTracker.actions.success({...room, request: {channelId}}));
  receive(makeRoomPresence('me'));
});
afterEach(() => jest.useRealTimers());

/**
 * Empty options leave out their part of the stanza altogether: without a `type` there is no
 * attribute, and without a `reason` no element.
 */
function makeRoomPresence(who: string, {type = '', reason = '', more = ''} = {}) {
  const item = `<item affiliation='member'>${reason && `<reason>${reason}</reason>`}</item>`;
  return `<presence from='${ROOM}/${who}'${type && ` type='${type}'`}><x xmlns='vcard-temp:x:update'/><x xmlns='http://jabber.org/protocol/muc#user'>${item}</x>${more}</presence>`;
}

describe('the presence converter', () => {
  // The type can depend on the store as well as on the stanza. The reason "vcard" is a
  // `V_CARD_UPDATE` for `ann`, who is a known member, but `GROUP_CHAT_JOINED` for `bob`. The last
  // row expects undefined because no rule matches its reason.
  test.each([
    [`<presence from='ann@chat.test/pc'/>`, 'CHAT_CONNECTED'],
    [`<presence from='ann@chat.test/pc' type='anything'/>`, 'CHAT_DISCONNECTED'],
    [`<presence from='ann@elsewhere.test/pc'/>`, 'IGNORED'],
    [`<presence from='${ROOM}'><x xmlns='vcard-temp:x:update'/></presence>`, 'IGNORED'],
    [`<presence from='${ROOM}/me' type='error'><error code='403'/></presence>`, 'ERROR'],
    [makeRoomPresence('bot'), 'IGNORED'],
    [makeRoomPresence('ann', {more: '<show>dnd</show>'}), 'AVAILABILITY'],
    [makeRoomPresence('ann@chat.test'), 'GROUP_CHAT_CONNECTED'],
    [makeRoomPresence('ann', {type: 'unavailable'}), 'GROUP_CHAT_DISCONNECTED'],
    [makeRoomPresence('ann', {reason: 'vcard'}), 'V_CARD_UPDATE'],
    [makeRoomPresence('bob', {reason: 'vcard'}), 'GROUP_CHAT_JOINED'],
    [makeRoomPresence('bob', {reason: 'removed'}), 'GROUP_CHAT_LEFT'],
    [makeRoomPresence('ann', {reason: 'whim'}), undefined],
  ])('identifies %s as %s', (frame, type) => {
    expect(presences.typeIdentifier(parseStanza(frame) as Stanza, store)).toBe(type);
  });

  test('updates roles, subscriptions and vCards, and keeps values that a presence lacks', () => {
    // The quotes are escaped as they would be inside XML, so the converter has to unescape the
    // text before it can parse the JSON.
    const data = (json: object) =>
      `<data xmlns='d'>${JSON.stringify(json).replaceAll('"', '&quot;')}</data>`;
    const more =
      data({s: {gold: {t: 'organizer'}, plus: {t: 'platform'}}}) + data({roles: ['mod']});
    receive(makeRoomPresence('ann', {reason: 'member_meta', more}));
    receive(makeRoomPresence('ann', {reason: 'user_meta', more}));
    // This presence has no `data`, and the next one has only a status. Neither may erase the
    // roles, subscriptions, name or picture that are already stored.
    receive(makeRoomPresence('ann', {reason: 'member_meta'}));
    receive(`<presence from='ann@chat.test/pc'><show>dnd</show></presence>`);
    expect(state().members[`${channelId}_ann`]?.roles).toEqual([
      `${channelId}_member`,
      `${channelId}_mod`,
    ]);
    // Both subscriptions were sent, but `plus` has the type "platform" and isn't stored.
    expect(state().userSubscriptions.ann).toEqual(['gold']);
    expect(state().vCards.ann).toEqual({n: 'Ann', a: 'ann.png', h: 'dnd'});
    expect(state().subscriptions[channelId]).toBe('SOME');
  });
});

describe('the message converter', () => {
  const body = '<body>hi</body>';
  const stanzaId = (by: string) => `${body}<stanza-id by='${by}' id='s'/>`;
  // The rows go down the order of precedence: `mam_id`, the `archived` element, a `stanza-id`
  // issued by the room, then the stanza's own id. A `stanza-id` by anyone else is passed over, so
  // the fourth row yields "c". With no id at all, the time in microseconds is used:
  // 16:48:23.039838 on that day is 1495039703 seconds and 039838 microseconds.
  test.each([
    [`mam_id='m' id='c'`, `${body}<archived id='a'/>`, 'm'],
    [`id='c'`, `${body}<archived id='a'/>`, 'a'],
    [`id='c'`, stanzaId(ROOM), 's'],
    [`id='c'`, stanzaId('ann@chat.test'), 'c'],
    [`stamp='${STAMP}'`, `<body xml:lang='en'>hi</body>`, '1495039703039838'],
  ])('for %s and %s, uses the id %s', (attributes, content, id) => {
    receive(makeRoomMessage(content, attributes));
    expect(state().messages).toEqual({[id]: expect.objectContaining({from: 'ann', body: 'hi'})});
  });

  test('uses the time of the delay if there is no timestamp, and rejects invalid timestamps', () => {
    receive(makeRoomMessage(`${body}<delay stamp='2020-01-02T03:04:05Z'/>`, `id='c'`));
    // The delay has whole seconds, so the milliseconds are 000. The last three digits may have any
    // value.
    expect(state().messages.c?.timestamp).toMatch(/^2020-01-02T03:04:05\.000\d{3}Z$/);
    // Without its first character, the time starts with "017-". It must be rejected rather than
    // turned into a wrong number, because times can serve as message ids.
    expect(() => microSecondTimeStringToNumber(STAMP.slice(1))).toThrow('should look like');
  });

  test('parses the image, excluded emoji and mentions', () => {
    receive(
      makeRoomMessage(`${body}<x xmlns='urn:xmpp:emoji:0'><id>gold</id></x>
        <x xmlns='msg:upload:1'><img id='i' src='p?a&amp;b' sensitive='false'/></x>
        <reference type='data' uri='x'/><reference type='mention' uri='room:here' begin='0' end='5'/>`),
    );
    // The positions of a mention become numbers, whereas `sensitive` stays a string. The reference
    // of the type "data" is dropped, and "room:here" loses its prefix.
    expect(state().messages[1]).toMatchObject({
      emojiBlacklist: ['gold'],
      upload: {id: 'i', src: 'p?a&b', sensitive: 'false'},
      references: [{begin: 0, end: 5, mention: 'here'}],
    });
  });

  test.each(['/ann', ''])('accepts edits by the author or the room (%s)', who => {
    receive(makeRoomMessage(body));
    // The edit has the same `mam_id` as the original, which is how it finds its message. It has no
    // stamp, so the original time must survive.
    receive(
      makeRoomMessage(`<body>ho</body><x xmlns='urn:xmpp:mam:muc:edit'/>`, `mam_id='1'`, who),
    );
    expect(state().messages[1]).toMatchObject({body: 'ho', isEdited: true, timestamp: STAMP});
  });

  test.each(['', '/bot'])('parses events about new members and subscribers (%s)', who => {
    const items = `<item jid='a@chat.test'/><item jid='b@chat.test'/>`;
    const terms = `<reason>subbed</reason><jid>b@chat.test</jid><data>{"gold":{"period":3,"gifter_id":"a"}}</data>`;
    receive(
      makeRoomMessage(
        `<body>User(s) joined the room</body><x xmlns='urn:xmpp:muc:announcements'>${items}</x>`,
        `mam_id='1'`,
        who,
      ),
    );
    receive(
      makeRoomMessage(
        `<body>User subbed</body><x xmlns='urn:xmpp:user:metadata:0'>${terms}</x>`,
        `mam_id='2'`,
        who,
      ),
    );
    // A join event comes from the channel and lists the new members, but a subscription event
    // comes from the subscriber, who is named by the `jid` element. The key of the JSON object
    // becomes the `productId`.
    expect(state().messages).toMatchObject({
      1: {eventType: 'join', from: channelId, userIds: ['a', 'b']},
      2: {eventType: 'subscription', from: 'b', productId: 'gold', period: 3, gifterId: 'a'},
    });
  });

  test('accepts carbon copies of messages that another device has received', () => {
    // The outer message comes from the player's own account, and the inner one was addressed to
    // another device. The chat is chosen by the inner sender, `ann`.
    const inner = `<message from='ann@chat.test/pc' to='me@chat.test/tablet' type='chat' id='c'>${body}</message>`;
    receive(
      `<message from='me@chat.test'><received><forwarded>${inner}</forwarded></received></message>`,
    );
    expect(state().channelMessageIds.ann).toEqual(['c']);
  });

  test('counts mentions reported by the server, but verifies those reported by players', () => {
    receive(makeRoomMessage(body));
    const notice = (from: string, room = ROOM) =>
      `<message from='${from}'><mention><part><stanza-id by='${room}'/></part></mention></message>`;
    // Discards the frames sent during the setup, so that the comparison below covers this test
    // alone.
    store.frames.length = 0;
    for (const from of ['ann@chat.test/pc', `${ROOM}/ann`, 'ann@elsewhere.test', 'ann@chat.test'])
      receive(notice(from));
    receive(notice('ann@chat.test/pc', 'hub-2-general@rooms.test'));
    // Time stands still under fake timers, so requests scheduled for later must be released before
    // the frames are compared.
    jest.runOnlyPendingTimers();
    expect(state().counters[channelId]?.unreadMentions).toBe(1);
    expect(store.frames).toEqual([expect.stringContaining(`<room name='${channelId}'/>`)]);
  });

  test('reports that the player must be verified to send a message', () => {
    const id = sendRequest(sendMessage({channelId: 'ann', body: 'hi'}));
    const dispatch = jest.fn();
    const demand = receive(
      `<message id='${id}' type='error'><error><registration-required xmlns='e'/></error></message>`,
    );
    // `receive` has already run this thunk on the store. Running it again with a mock shows which
    // action it dispatches. The services can be empty because the thunk doesn't use them. The
    // payload holds the address from the original request, not the plain id "ann".
    (demand as ChatThunk)(dispatch, store.getState, {} as never);
    expect(dispatch).toHaveBeenCalledWith({
      type: 'REQUIRE_AUTHENTICATION',
      payload: {channelId: 'ann@chat.test'},
    });
  });
});

describe('the IQ converter', () => {
  const messageId = '1';
  const userId = 'ann';
  beforeEach(() => void receive(makeRoomMessage('<body>hi</body>')));

  // Each row holds a function instead of a finished thunk, because the test sends the request
  // twice: the first is refused, and the second succeeds under its own id.
  test.each<[string, () => ChatThunk<unknown>]>([
    ['PIN', () => operations.pin({messageId})],
    ['UNPIN', () => operations.unpin({messageId})],
    ['READ_PINS', () => operations.readPins({channelId, messageIds: [messageId]})],
    ['GET_PINNED_MESSAGES', () => operations.getPinnedMessages({channelId})],
    ['DELETE', () => operations.deleteReq({messageId})],
    ['EDIT', () => operations.editRequest({messageId, body: 'ho'})],
    ['MUTE_USER', () => operations.muteUser({channelId, userId, duration: 60})],
    ['UNMUTE_USER', () => operations.unmuteUser({channelId, userId})],
    ['REACTION', () => operations.reactionToMessageRequest({channelId, messageId, emoji: ':a:'})],
    ['ARCHIVE_CONVERSATION', () => archiveConversation({channelId})],
    [
      'UPDATE_SUBSCRIPTION',
      () => updateSubscriptionTracker.requestMethod({channelId, groupChatJid: ROOM}),
    ],
  ])('settles the pending request %s', (stem, thunk) => {
    const refusal = receive(
      `<iq id='${sendRequest(thunk())}' type='error'><error code='404'/></iq>`,
    );
    // Matches `PIN` and `UNPIN`, but not `READ_PINS`. For these two, no status is expected in the
    // payload.
    const status = stem.endsWith('PIN') ? {} : {status: '404'};
    expect(refusal).toMatchObject({type: `${stem}_FAILURE`, payload: status});
    const result = receive(`<iq id='${sendRequest(thunk())}' from='${ROOM}' type='result'/>`);
    expect(result).toMatchObject({type: `${stem}_SUCCESS`});
  });

  test('ignores late responses, but logs responses without a request', () => {
    const id = sendRequest(subscribe({channelId, channelType: 'HUB', level: 'ALL'}));
    // After the reconnection, any answer to the request above is late. Neither a result nor an
    // error for it may be logged, whereas the unknown id below causes one entry for each.
    store.dispatch(reconnectedAction());
    const answer = (to: string | undefined) => {
      receive(`<iq id='${to}' from='${ROOM}' type='result'/>`);
      receive(`<iq id='${to}' from='${ROOM}' type='error'><error code='404'/></iq>`);
    };
    answer(id);
    expect(loggedErrors).not.toHaveBeenCalled();
    answer('another');
    expect(loggedErrors.mock.calls.map(([message]) => message)).toEqual([
      'UNIDENTIFIED_IQ',
      'Error in iqToActions',
    ]);
  });

  test('marks a pin request as failed, whatever the error code', () => {
    const id = sendRequest(operations.pin({messageId}));
    receive(`<iq id='${id}' type='error'><error code='503'/></iq>`);
    expect(operations.pinTracker.selectHasFailed(state(), {messageId})).toBe(true);
  });

  test('accepts pins and mutes from a room, but not from its occupants', () => {
    const pinned = (id: number) =>
      `<message from='ann@chat.test' mam_id='${id}'><body>b</body></message>`;
    const id = sendRequest(operations.getPinnedMessages({channelId}));
    receive(`<iq id='${id}' from='${ROOM}'>${pinned(2)}${pinned(3)}<read id='3'/></iq>`);
    receive(makeIqEvent(ROOM, 'urn:xmpp:muc:pin', pinned(4)));
    receive(makeIqEvent(ROOM, 'urn:xmpp:muc:pin', `<unpinned id='2'/>`));
    receive(makeIqEvent(`${ROOM}/ann`, 'urn:xmpp:muc:pin', `<unpinned id='3'/>`));
    // The room removed pin 2, but the attempt by the occupant `ann` to remove pin 3 had no effect.
    // Pin 4 arrived after the list with its `read` element, so it is still unread.
    expect(state().pins).toEqual({
      3: {messageId: '3', isRead: true},
      4: {messageId: '4', isRead: false},
    });

    receive(
      makeIqEvent(
        ROOM,
        'urn:xmpp:muc:mute',
        `<muted jid='ann@chat.test' expire='9' by='me@chat.test'/>`,
      ),
    );
    receive(makeIqEvent(`${ROOM}/ann`, 'urn:xmpp:muc:mute', `<unmuted jid='ann@chat.test'/>`));
    // The entry is still there because the unmute came from an occupant. The same stanza from the
    // room itself then removes it.
    expect(state().mutedUsers).toEqual({[`${channelId}_ann`]: {expire: '9', by: 'me'}});
    receive(makeIqEvent(ROOM, 'urn:xmpp:muc:mute', `<unmuted jid='ann@chat.test'/>`));
    expect(state().mutedUsers).toEqual({});
  });

  test('handles counters, conversations, archived chats and blocks of the account', () => {
    const [one, other] = ['1'.repeat(36), '2'.repeat(36)];
    const entries = `<user name='${'0'.repeat(35)}'/><user name='${one}' unread='2'/><user name='${other}'/>`;
    receive(makeIqEvent('chat.test', 'xmpp:msgcounters', entries));
    // An entry without the `unread` attribute counts as 0.
    expect(state().counters).toMatchObject({
      [one]: {unreadMessages: 2},
      [other]: {unreadMessages: 0},
    });
    receive(
      makeIqEvent('me@chat.test', 'jabber:iq:private', `<convs><item jid='a@chat.test'/></convs>`),
    );
    expect(state().conversationList).toEqual([{jid: 'a@chat.test'}]);
    receive(makeIqEvent('me@chat.test', 'urn:xmpp:msg:archive', `<archived user='${one}'/>`));
    // This stanza has no sender, which in XMPP stands for the player's own account, so the block
    // is accepted.
    receive(
      `<iq xmlns='jabber:client' type='set'><block xmlns='urn:xmpp:blocking'><item jid='${other}@chat.test'/></block></iq>`,
    );
    expect(Object.keys(state().channels)).toEqual([channelId]);
  });

  test.each([
    [`complete='true'`, true],
    [`complete='false'`, false],
    [`complete='0'`, false],
    ['', false],
  ])(
    'skips invalid messages of a page; with the attribute "%s", the page is the last one: %s',
    (attribute, isLast) => {
      const reactions = `<reactions><item id=':a:'><jid>a@chat.test</jid><jid>b@chat.test</jid></item></reactions>`;
      const page =
        makeRoomMessage('<body><b/></body>', `mam_id='2'`) +
        makeRoomMessage(`<body>x</body>${reactions}`, `mam_id='3'`);
      receive(
        `<iq id='${sendRequest(loadMoreMessages({channelId}))}'>${page}<fin ${attribute}/></iq>`,
      );
      // Message 2 has an element in its body instead of text and is dropped without losing the
      // rest of the page. Message 3 goes before message 1 despite its higher id, because a page of
      // history is placed ahead of what is already loaded.
      expect(state().channelMessageIds[channelId]).toEqual(['3', '1']);
      expect(state().messageReactions[3]).toEqual({':a:': ['a', 'b']});
      expect(state().historyRequests.isComplete[channelId]).toBe(isLast);
      expect(loggedErrors).not.toHaveBeenCalled();
    },
  );
});

test('responds to pings from the server, but not from other users', () => {
  store.frames.length = 0;
  // A reply to `ann` would tell her that this phone is online, so only the ping from the server's
  // own address gets one.
  for (const from of ['ann@chat.test/pc', 'chat.test'])
    receive(`<iq type='get' id='7' from='${from}'><ping xmlns='urn:xmpp:ping'/></iq>`);
  expect(store.frames).toEqual([`<iq type='result' id='7' to='chat.test' xmlns='jabber:client'/>`]);
  expect(loggedErrors).not.toHaveBeenCalled();
});

test('logs only unexpected stanzas, and no private texts', () => {
  const friend = (subscription: string) =>
    makeIqEvent(
      'me@chat.test',
      'jabber:iq:roster',
      `<item subscription='${subscription}'><group>Friends</group></item>`,
    );
  const quiet = [
    `<iq id='1:ping'/>`,
    `<iq id='urn:xmpp:carbons:2'/>`,
    '<r/>',
    makeRoomMessage('<subject/>'),
  ];
  for (const frame of [...quiet, friend('remove'), friend('both')])
    expect(receive(frame)).toBeNull();
  // These refusals are ordinary answers to an attempt to enter a room. They still produce an
  // `ERROR` action, but no entry in the log.
  for (const condition of ['forbidden', 'item-not-found', 'service-unavailable']) {
    const refusal = `<presence from='${ROOM}/me' type='error'><error><${condition}/></error></presence>`;
    expect(receive(refusal)).toMatchObject({type: 'ERROR'});
  }
  expect(loggedErrors).not.toHaveBeenCalled();

  const secret = `<body>secret</body><data a='b'>secret</data><status>secret</status>`;
  // The sender has no device part and so counts as the server. Invalid stanzas from untrusted
  // senders aren't logged as errors, and the test would then have nothing to search.
  receive(`<message from='ann@chat.test'>${secret}</message>`);
  receive(`<iq><query><message>${secret}</message><user preview='secret'/></query></iq>`);
  receive(`<presence from='ann@chat.test'><error code='1'/>${secret}</presence>`);
  receive(makeRoomPresence('ann', {reason: 'whim', more: secret}));
  // Each of the four stanzas must cause one entry. Otherwise the search for the secret could pass
  // on an empty log.
  expect(loggedErrors).toHaveBeenCalledTimes(4);
  expect(JSON.stringify(loggedErrors.mock.calls)).not.toContain('secret');
});
