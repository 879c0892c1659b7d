/*
 * Tests the chat's message state through a whole store: tests dispatch actions and thunks, then
 * check the state and the stanzas that were collected in `frames`. Each test starts with a new
 * store that knows one match room. Time is simulated, so delays and timeouts pass only when a test
 * advances the timers. HTTP responses come from `mockChatApi` for the chat's own service and from
 * a replaced adapter for `zelvanApi`.
 */
import {AxiosError} from 'axios';
import {unauth} from '#/auth/tokens/actions';
import zelvanApi from '#/core/rest/zelvanApi';
import {blockEntity} from '#/users/data/blocks/requests';
import {
  CURRENT_USER_ID,
  createChatStore,
  createMessage,
  getArchiveId,
  mockChatApi,
} from '../../../../tests/chatStore';
import {entityBlockedAction, newChannelAddedAction} from '../channels/actions';
import {selectChannelsLoaded} from '../channels/selectors';
import {selectSidebarChannels, selectUnreadChats} from '../channels/sidebarChannels';
import {reconnectedAction} from '../connectionState';
import {receiveCountersAction} from '../counters/actions';
import {getCounters, markAsRead, receiveMarkAsRead} from '../counters/thunks';
import {errorAction} from '../errors';
import {receiveHistoryMessagesAction} from '../history/actions';
import {selectContiguousMessageIds} from '../history/selectors';
import {loadMoreMessages, receiveHistoryMessages} from '../history/thunks';
import {addReaction} from '../operations/actions';
import * as operations from '../operations/trackers';
import {productMembershipsTracker} from '../products/trackers';
import {RESPONSE_TIMEOUT_MS} from '../timers';
import {receiveComposing} from '../typing/thunks';
import {receiveAvailabilityAction} from '../vCards/actions';
import {selectNickname} from '../vCards/selectors';
import {getMissingVCards} from '../vCards/thunks';
import {xmlEscape, xmlUnescape} from '../xmlTemplate';
import {chatMessageFailedAction, receiveMessageAction} from './actions';
import {extractUrls, getPreviewLink} from './links';
import {isSensitive, makeSelectMessageMentionsMap, selectFailedMessages} from './selectors';
import {sendMessageTracker} from './sendMessageTracker';
import {receiveMessage, resendMessage, saveMessageDraft, sendMessage} from './thunks';
import type {LocalMessage, Message} from './types';

// The fake timers also control `Date`, so advancing them moves the current time as well.
jest.useFakeTimers();

const ROOM = 'match-1';
/**
 * `beforeEach` assigns these variables again, and the helpers below read them when they are
 * called. Don't copy them into constants outside a test, because those would still belong to an
 * earlier store.
 */
let {dispatch, getState, frames} = createChatStore();

beforeEach(() => {
  // Timers that a previous test left pending would otherwise run during the next one.
  jest.clearAllTimers();
  ({dispatch, getState, frames} = createChatStore());
  dispatch(newChannelAddedAction({channelId: ROOM, channelType: 'MATCH_ROOM'}));
});

/**
 * Dispatches the plain action. Tests that need the matching of the user's own messages by text
 * dispatch the `receiveMessage` thunk instead.
 */
const receiveNewMessage = (message: Message) =>
  dispatch(receiveMessageAction({message, currentUserId: CURRENT_USER_ID}));
/**
 * Simulates a page of the chat with "ann". The first argument becomes the oldest message, so list
 * messages from old to new. The page has no reactions and says that more history exists.
 */
const receivePage = (...list: Message[]) =>
  dispatch(
    receiveHistoryMessagesAction({
      channelId: 'ann',
      queryId: 'q',
      isComplete: false,
      oldest: list[0],
      messages: Object.fromEntries(list.map(message => [message.id, message])),
      messageReactions: {},
    }),
  );
const receiveVCard = (userId: string, fields: object) =>
  dispatch(receiveAvailabilityAction({entities: {vCards: {[userId]: fields}}, result: userId}));

// The attribute arrives as text, so "false" and "0" must not count as true just because they
// aren't empty.
test.each([
  ['true', true],
  ['1', true],
  ['True', true],
  ['false', false],
  ['0', false],
  ['', false],
  [undefined, false],
])('a picture with the attribute sensitive=%j is sensitive: %s', (sensitive, expected) => {
  expect(isSensitive({src: 'a.png', sensitive})).toBe(expected);
});

describe('sending messages', () => {
  test('escapes the text, but calculates the positions of mentions without escapes', () => {
    receiveVCard('ann', {n: 'Ann'});
    dispatch(
      sendMessage({
        channelId: ROOM,
        id: "i'd",
        body: '😀\u0000</body>&\ud800\r\n  @Ann @here @bob ',
      }),
    );
    expect(frames).toEqual([
      "<message from='me@chat.test/phone' id='i&apos;d' to='match-1@rooms.test' type='groupchat' xmlns='jabber:client'>" +
        '<body>😀&lt;/body&gt;&amp;\n  @Ann @here @bob </body>' +
        "<reference xmlns='urn:xmpp:reference:0' type='mention' uri='xmpp:ann@chat.test' begin='13' end='17' />" +
        "<reference xmlns='urn:xmpp:reference:0' type='mention' uri='room:here' begin='18' end='23' /></message>",
    ]);
    // Unescaping must undo exactly one level: a typed "&lt;" has to come back as "&lt;" and not as
    // "<".
    expect(xmlUnescape(xmlEscape('&lt; "it\'s" <&>'))).toBe('&lt; "it\'s" <&>');
  });

  test('resends a failed picture with the same id and upload, and stores the confirmed message', () => {
    dispatch(sendMessage({channelId: 'ann', body: '', uploadId: 'up', id: 'a'}));
    // Keeps the local message, because the steps below refer to it after the store has dropped it.
    const message = getState().localMessages.ann?.a as LocalMessage;
    dispatch(chatMessageFailedAction({message}));
    dispatch(resendMessage(selectFailedMessages(getState(), message)?.a as LocalMessage));
    // An identical stanza means that the resent picture reuses both the message id and the upload
    // id.
    expect(frames[1]).toBe(frames[0]);
    expect(frames[1]).toContain("<body></body><x xmlns='msg:upload:1'><img id='up'/></x>");

    dispatch(
      sendMessageTracker.actions.success({
        request: message,
        message: createMessage(1, {from: CURRENT_USER_ID}),
      }),
    );
    // A failure that is reported after the confirmation must not bring the local message back.
    dispatch(chatMessageFailedAction({message}));
    expect(getState().localMessages.ann).toEqual({});
    expect(getState().channelMessageIds.ann).toEqual([getArchiveId(1)]);
  });

  test('keeps a local message after a reconnect until the server returns the message', () => {
    dispatch(sendMessage({channelId: ROOM, body: 'gg', id: 'a'}));
    dispatch(sendMessage({channelId: 'ann', body: 'hi', id: 'b'}));
    dispatch(saveMessageDraft({channelId: 'ann', userId: CURRENT_USER_ID, draft: 'half a'}));
    dispatch(reconnectedAction());
    // This message carries the id of a local copy but comes from another user, so it must not
    // confirm the copy.
    receiveNewMessage(createMessage(1, {channelId: ROOM, clientId: 'a'}));
    expect(getState().localMessages[ROOM]?.a?.status).toBe('sending');
    receiveNewMessage(createMessage(2, {channelId: ROOM, clientId: 'a', from: CURRENT_USER_ID}));
    // A message in a history page confirms a local copy just as a live message does.
    receivePage(createMessage(3, {clientId: 'b', from: CURRENT_USER_ID}));
    // Confirming removes the copy but leaves an empty record for the channel.
    expect(getState().localMessages).toEqual({[ROOM]: {}, ann: {}});
    expect(getState().messageDraft.entities).toEqual({ann: 'half a'});
  });

  test('stores the mentions of a local message before the server responds', () => {
    receiveVCard('ann', {n: 'Ann'});
    dispatch(sendMessage({channelId: 'ann', body: 'hi @Ann', id: 'a'}));
    // `mention` holds the user id, not the nickname that was typed.
    expect(getState().localMessages.ann?.a?.references).toMatchObject([{mention: 'ann'}]);
  });

  test('matches messages that return under another id by their text, and ignores older ones in a page', () => {
    // The server returns the text escaped, whereas the local copy has a plain "&". They match only
    // after unescaping.
    const echo = (n: number) =>
      createMessage(n, {channelId: ROOM, from: CURRENT_USER_ID, body: 'gg &amp; hf'});
    const getUnconfirmedIds = () => Object.keys(getState().localMessages[ROOM] ?? {});
    // Loaded before the copies are sent, so this is the newest message that the copies remember in
    // `after`.
    receiveNewMessage(echo(1));
    for (const id of ['a', 'b', 'c']) dispatch(sendMessage({channelId: ROOM, body: 'gg & hf', id}));
    // Message 1 is already loaded and confirms nothing. The first 2 confirms "a", which is the
    // first copy with this text. The second 2 is loaded by then, so it must not confirm "b" as
    // well.
    for (const n of [1, 2, 2]) dispatch(receiveMessage(echo(n)));
    expect(getUnconfirmedIds()).toEqual(['b', 'c']);
    dispatch(reconnectedAction());
    // Message 1 isn't newer than the `after` of the copies, so it is skipped. Message 3 is newer
    // and confirms "b".
    const messages = Object.fromEntries([1, 3].map(n => [getArchiveId(n), echo(n)]));
    const page = {channelId: ROOM, queryId: 'q', isComplete: true, messages, messageReactions: {}};
    dispatch(receiveHistoryMessages(page));
    expect(getUnconfirmedIds()).toEqual(['c']);
  });

  test('confirms the first message of a chat with a page', () => {
    // Unlike `receivePage`, this dispatches the thunk, which matches the user's own messages, and
    // marks the history as complete.
    const receiveRoomPage = (...list: Message[]) => {
      const messages = Object.fromEntries(list.map(message => [message.id, message]));
      const page = {channelId: ROOM, queryId: 'q', isComplete: true, messageReactions: {}};
      dispatch(receiveHistoryMessages({...page, messages}));
    };
    // An empty, complete page tells the store that the room has no messages. The copy sent next
    // then gets the lowest archive id as `after`. Without a value there, no message in a page
    // could match it.
    receiveRoomPage();
    dispatch(sendMessage({channelId: ROOM, body: 'gg', id: 'a'}));
    dispatch(reconnectedAction());
    receiveRoomPage(createMessage(1, {channelId: ROOM, from: CURRENT_USER_ID, body: 'gg'}));
    expect(getState().localMessages[ROOM]).toEqual({});
  });

  test('sends no message and saves no draft after a sign-out', () => {
    dispatch(unauth());
    dispatch(sendMessage({channelId: 'ann', body: 'hi'}));
    dispatch(saveMessageDraft({channelId: 'ann', userId: CURRENT_USER_ID, draft: 'secret'}));
    // Compares both results at once: no stanza was sent, and no draft was stored.
    expect([frames, getState().messageDraft.entities]).toEqual([[], {}]);
  });

  test('removes unsent messages to a player who is blocked on this or another device', () => {
    for (const channelId of ['ann', 'bob']) dispatch(sendMessage({channelId, body: 'hi'}));
    // One player is blocked by a chat action and the other by the success of a block request. Both
    // ways must clear the unsent messages.
    dispatch(entityBlockedAction({entityId: 'ann'}));
    dispatch(blockEntity.success('id', {} as never, {entityId: 'bob'} as never));
    // The channels' records are gone altogether, whereas a confirmation leaves an empty record
    // behind.
    expect(getState().localMessages).toEqual({});
  });

  test('replaces the aliases of premium emoji with their codes', () => {
    // The nickname contains characters with a special meaning in regular expressions. If they
    // weren't escaped, the "." could also match the "x" in ":px(o_big_smile:", which must stay
    // unchanged.
    const products = {1: {productId: '1', productNickname: 'p.(o', emojis: ['1_big_smile.png']}};
    const entities = {
      products,
      productMemberships: products,
      organizers: {},
      userProductMemberships: {},
    };
    dispatch(
      productMembershipsTracker.actions.success({entities, request: {userId: CURRENT_USER_ID}}),
    );
    dispatch(sendMessage({channelId: 'ann', body: ':p.(o_big_smile: :px(o_big_smile:'}));
    expect(frames[0]).toContain('<body>:1_big_smile.png: :px(o_big_smile:</body>');
  });
});

describe('receiving messages', () => {
  test('lists each message once and in order, even if messages arrive twice or out of order', () => {
    // The live messages contain a duplicate 5 and a late 6. The pages then overlap with them at
    // both ends, at 5 and at 6 and 7.
    for (const n of [5, 7, 5, 6]) receiveNewMessage(createMessage(n));
    receivePage(...[6, 7, 8].map(n => createMessage(n)));
    receivePage(...[3, 4, 5].map(n => createMessage(n)));
    expect(getState().channelMessageIds.ann).toEqual([3, 4, 5, 6, 7, 8].map(getArchiveId));
  });

  test('hides a resent old message until the pages reach it, and keeps the newer preview', () => {
    const selectShownIds = () => selectContiguousMessageIds(getState(), {channelId: 'ann'});
    receivePage(createMessage(7), createMessage(8));
    // Message 9 continues the loaded page. Message 2 is older than the page, and messages between
    // them may be missing, so it stays hidden.
    for (const n of [9, 2]) receiveNewMessage(createMessage(n));
    expect(selectShownIds()).toEqual([7, 8, 9].map(getArchiveId));
    // Message 2 arrived last, but the preview and the time still come from message 9.
    expect(getState().counters.ann).toMatchObject({
      preview: 'text 9',
      lastSent: createMessage(9).timestamp,
    });
    // This page reaches from 2 to the loaded 7, which closes the gap.
    receivePage(...[2, 5, 7].map(n => createMessage(n)));
    expect(selectShownIds()).toEqual([2, 5, 7, 8, 9].map(getArchiveId));
  });

  test("counts other users' messages once, shortens the preview, and resets the count after reading", () => {
    // The quotation mark is the 50th character of the unescaped text. An emoji counts as one
    // character here, although it takes up two units in a string.
    const last = createMessage(3, {body: xmlEscape(`${'😀'.repeat(49)}"cut`)});
    for (const message of [createMessage(1), createMessage(2, {from: CURRENT_USER_ID}), last, last])
      receiveNewMessage(message);
    // Messages 1 and 3 count. The user's own message 2 and the repeated 3 don't.
    expect(selectUnreadChats(getState())).toBe(2);
    // The cut is made in the unescaped text, and the result is escaped again. Cutting the escaped
    // text could split "&quot;" in the middle.
    expect(getState().counters.ann?.preview).toBe(`${'😀'.repeat(49)}&quot;`);
    dispatch(markAsRead({channelId: 'ann'}));
    // Reading is reported with the time of the newest message, not with the phone's current time.
    expect(frames).toEqual([
      `<message to='me@chat.test' xmlns='jabber:client'><read jid='ann@chat.test' timestamp='${last.timestamp}'/></message>`,
    ]);
    expect(selectUnreadChats(getState())).toBe(0);
  });

  test('refetches the count if messages remain unread after another device has read the channel', () => {
    const [first, second] = [createMessage(1), createMessage(2)];
    for (const message of [first, second]) receiveNewMessage(message);
    // The other device has read only the first message, so the second is still unread. The count
    // stays at 2 until the server is asked.
    dispatch(receiveMarkAsRead({channelId: 'ann', timestamp: first.timestamp}));
    expect(selectUnreadChats(getState())).toBe(2);
    jest.advanceTimersByTime(10_000);
    expect(frames).toEqual([expect.stringContaining('xmpp:msgcounters')]);
    // The repeated first timestamp is followed by the second, after which nothing is left unread.
    for (const {timestamp} of [first, second])
      dispatch(receiveMarkAsRead({channelId: 'ann', timestamp}));
    expect(selectUnreadChats(getState())).toBe(0);
    jest.advanceTimersByTime(10_000);
    // The total is still one request, so being fully read triggers no further one.
    expect(frames).toHaveLength(1);
  });

  test('ignores messages from unknown teams, and lists parties first', () => {
    // Uses the thunk, because the plain action in `receiveNewMessage` would skip the check for
    // unknown channels.
    dispatch(receiveMessage(createMessage(1, {channelId: 'team-x'})));
    expect(getState().messages).toEqual({});
    // The index also serves as the message number, so the message from "bob" is newer than the one
    // from "ann".
    for (const [n, channelId] of ['ann', 'bob'].entries())
      receiveNewMessage(createMessage(n, {channelId}));
    dispatch(newChannelAddedAction({channelId: 'team-p', channelType: 'PARTY'}));
    // The counters call the channel a team, but it was added as a party. It must still be listed
    // as a party.
    dispatch(
      receiveCountersAction({counters: {'team-p': {channelId: 'team-p', channelType: 'TEAM'}}}),
    );
    expect(selectSidebarChannels(getState()).map(channel => channel.channelId)).toEqual([
      'team-p',
      'bob',
      'ann',
    ]);
  });

  test('finds a mention after an escaped character', () => {
    const references = [{begin: 5, end: 9, uri: '', mention: 'ann'}];
    receiveNewMessage(createMessage(1, {body: xmlEscape("it's @Ann"), references}));
    expect(makeSelectMessageMentionsMap()(getState(), {messageId: getArchiveId(1)})).toEqual({
      '@Ann': 'ann',
    });
  });

  // The first link loses the full stop and is allowed as a subdomain, whatever its letter case. In
  // the second text, the site's name appears only in a query, as the end of a longer name, and
  // before an "@", so no host matches. The result is then an empty list, while a text without
  // links gives undefined.
  test.each([
    ['see https://WWW.video.test/a.', ['https://WWW.video.test/a']],
    ['https://evil.test/?video.test https://notvideo.test https://video.test@evil.test', []],
    ['no link', undefined],
  ])('finds the links in "%s" that may have a preview', (body, links) => {
    // The space after the comma is deliberate input: the names of sites are trimmed before they
    // are compared.
    Object.assign(globalThis, {__CHAT_PREVIEW_SITES__: 'clips.test, video.test'});
    expect(extractUrls({body})).toEqual(links);
  });

  test('limits the number of links that are checked for a preview', () => {
    Object.assign(globalThis, {__CHAT_PREVIEW_SITES__: 'video.test'});
    const createLongMessage = (count: number) => ({
      body: `${'http://a.b '.repeat(count)}https://video.test`,
    });
    // The allowed link is number 101 here and lies within the 200 links that are checked. With
    // 20,000 links before it, it is never reached.
    expect(getPreviewLink(createLongMessage(100))).toBe('https://video.test');
    expect(getPreviewLink(createLongMessage(20_000))).toBeUndefined();
  });

  test('stores a reaction once, and removes it when a page no longer lists it', () => {
    const reaction = addReaction({messageId: getArchiveId(1), emojiId: ':gg:', userId: 'ann'});
    for (const action of [reaction, reaction]) dispatch(action);
    expect(getState().messageReactions).toEqual({[getArchiveId(1)]: {':gg:': ['ann']}});
    // The helper's page contains the message but no reactions, so the page replaces what was
    // stored.
    receivePage(createMessage(1));
    expect(getState().messageReactions).toEqual({});
  });

  test('shows that a user is typing for ten seconds, or until the message arrives', () => {
    // "ann" types at 0 and 8 seconds, and "bob" at 4 seconds. The loop ends at 12 seconds.
    for (const from of ['ann', 'bob', 'ann']) {
      dispatch(receiveComposing({channelId: ROOM, from}));
      jest.advanceTimersByTime(4000);
    }
    // At 14 seconds, the ten seconds of "bob" are over. The second event of "ann" has extended
    // hers to 18 seconds.
    jest.advanceTimersByTime(2000);
    expect(getState().composing[ROOM]).toEqual(['ann']);
    // Arrives before those 18 seconds, so it is the message and not the timer that ends the typing
    // state.
    receiveNewMessage(createMessage(1, {channelId: ROOM}));
    expect(getState().composing[ROOM]).toEqual([]);
  });

  test('fetches a vCard without a nickname, and repeats a failed request with growing delays', async () => {
    // A number is answered as an HTTP status, and an object as the body of a successful response.
    const responses = [403, 403, 403, {n: 'Ann'}];
    const calls = mockChatApi(() => responses.shift());
    // The stored vCard has a field but no nickname, so it still counts as missing.
    receiveVCard('ann', {h: 'dnd'});
    const counts: number[] = [];
    for (let second = 0; second < 60; second++) {
      // Asks again every simulated second, as if the screen kept rendering. The delays must hold
      // back the extra requests. The room's id is passed too, but must not lead to a request.
      await dispatch(getMissingVCards(['ann', ROOM]));
      counts.push(calls.length);
      jest.advanceTimersByTime(1000);
    }
    // The index at which a count first appears is the second in which that request was made. The
    // gaps are 5, 5 and 10 seconds.
    expect([1, 2, 3, 4].map(count => counts.indexOf(count))).toEqual([0, 5, 10, 20]);
    expect(calls).toEqual(Array(4).fill('get /vcards/ann'));
    // The fetched nickname is merged into the vCard, and the field that was already there stays.
    expect(getState().vCards).toEqual({ann: {n: 'Ann', h: 'dnd'}});
  });

  test('requests a nickname from each service only once a minute while both fail', async () => {
    let response: unknown = 500;
    const calls = mockChatApi(() => response);
    let callsElsewhere = 0;
    // Answers each request to the other service with a refusal, and counts it.
    zelvanApi.setAdapter(async config => {
      callsElsewhere++;
      const refusal = {status: 403, statusText: '', data: {}, headers: {}, config};
      throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, refusal);
    });
    const countRequests = async (minutes: number) => {
      const before = calls.length;
      // Resets the counter, so that afterwards it covers the same minutes as the returned number.
      callsElsewhere = 0;
      for (let second = 0; second < minutes * 60; second++) {
        // Not awaited, because the asynchronous advance of the timers lets pending promises
        // continue.
        void dispatch(getMissingVCards(['ann']));
        await jest.advanceTimersByTimeAsync(1000);
      }
      return calls.length - before;
    };
    // The second round sets the clock back nine hours. Waiting times that relied on the earlier
    // clock would then block requests for hours.
    for (const clockError of [0, -9]) {
      jest.setSystemTime(Date.now() + clockError * 3_600_000);
      // Gives the delays time to grow to a minute, so these requests aren't checked.
      await countRequests(3);
      expect(await countRequests(5)).toBe(5);
      expect(callsElsewhere).toBe(5);
    }
    response = {n: 'Ann'};
    // Two minutes are longer than the delay between attempts, so the successful response is surely
    // requested.
    await countRequests(2);
    expect(getState().vCards.ann?.n).toBe('Ann');
  });

  // In these cases the vCard request succeeds, but gives no usable nickname: the field is missing,
  // null or empty.
  test.each([{a: 'a.png'}, {n: null}, {n: ''}])(
    'loads the nickname from the user summaries if the vCard is %j',
    async vCard => {
      mockChatApi(() => vCard);
      const requestTimes: number[] = [];
      const start = Date.now();
      zelvanApi.setAdapter(async config => {
        requestTimes.push(Math.round((Date.now() - start) / 1000));
        const data = {payload: {ann: {id: 'ann', nickname: 'Ann'}}};
        const response = {data, status: 200, statusText: '', headers: {}, config};
        // The time is recorded first, so the third request is the first one that succeeds.
        if (requestTimes.length > 2) return response;
        throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, {...response, status: 403});
      });
      // Dispatched just once, so the later requests are repeats that the thunk makes by itself.
      await dispatch(getMissingVCards(['ann']));
      await jest.advanceTimersByTimeAsync(60_000);
      // The delays between the attempts are 5 and 10 seconds.
      expect(requestTimes).toEqual([0, 5, 15]);
      expect(selectNickname(getState(), {userId: 'ann'})).toBe('Ann');
    },
  );

  // A missing vCard and one without a nickname are both final answers, so asking again on the same
  // connection is pointless.
  test.each([404, {a: 'a.png'}])(
    'requests a vCard once per connection if the response is %j',
    async response => {
      const calls = mockChatApi(() => response);
      // The number of the connection is also the total number of requests expected by its end.
      for (const stream of [1, 2]) {
        for (let minute = 0; minute < 5; minute++) {
          await dispatch(getMissingVCards(['ann']));
          jest.advanceTimersByTime(60_000);
        }
        expect(calls).toHaveLength(stream);
        // A reconnect allows one more request for the same user.
        dispatch(reconnectedAction());
      }
    },
  );
});

describe('requests to the server', () => {
  const load = () => dispatch(loadMoreMessages({channelId: 'ann', queryId: 'q'}));

  test('requests the newest page first, and then the page before the oldest loaded one', () => {
    // A live message isn't part of a loaded page, so the first query below has no end time.
    receiveNewMessage(createMessage(9));
    load();
    // Sends nothing, because the first request still waits for its page.
    load();
    receivePage(createMessage(4));
    load();
    // An empty `before` element asks for the last page of the results, here the 20 newest messages
    // before the end time.
    const query = (end: string) =>
      "<iq type='set' to='me@chat.test' id='q' xmlns='jabber:client'><query xmlns='urn:xmpp:mam:0' no_count='true' group='true'>" +
      "<x xmlns='jabber:x:data' type='submit'><field var='FORM_TYPE' type='hidden'><value>urn:xmpp:mam:0</value></field>" +
      `<field var='with'><value>ann@chat.test</value></field>${end}</x>` +
      "<set xmlns='http://jabber.org/protocol/rsm'><max>20</max><before/></set></query></iq>";
    expect(frames).toEqual([
      query(''),
      query(`<field var='end'><value>${createMessage(4).timestamp}</value></field>`),
    ]);
  });

  test('can load the history and the chat list after an error or a missing response', () => {
    load();
    // The id in the error must equal the `queryId` of the load, so that the error ends this
    // request.
    const data = {asJson: {_id: 'q'}};
    dispatch(errorAction({errorId: '', errorType: 'IQ_ERROR', timestamp: 0, message: '', data}));
    load();
    dispatch(getCounters());
    // Neither the second load nor the counters get a response. After this time, both count as
    // finished.
    jest.advanceTimersByTime(RESPONSE_TIMEOUT_MS);
    load();
    // The frames are two loads, the counters request and a third load. The last one shows that the
    // timeout made loading possible again.
    expect(frames).toHaveLength(4);
    expect(frames[2]).toBe(
      "<iq type='get' xmlns='jabber:client'><query xmlns='xmpp:msgcounters'><preview /><room name='match-1'/></query></iq>",
    );
    // The chat list counts as loaded even without a response, so the app doesn't wait for it
    // forever.
    expect(selectChannelsLoaded(getState())).toBe(true);
  });

  const messageId = 'm';
  const toRoom = (namespace: string, content: string) =>
    `<iq type='set' to='match-1@rooms.test' id='q'><query xmlns='urn:xmpp:${namespace}'>${content}</query></iq>`;

  // Most of the operations get only a message id and take the channel from the loaded message.
  // With a `userJid`, a deletion names the user instead of the message. Outside a group chat, it
  // goes to the user's own account.
  test.each([
    [operations.deleteReq({messageId}), toRoom('mam:muc:delete', "<item id='m'/>")],
    [
      operations.deleteReq({messageId, userJid: 'u', limit: 0}),
      toRoom('mam:muc:delete', "<item from_id='0' jid='u'/>"),
    ],
    [
      operations.deleteReq({messageId, isGroupChat: false}),
      "<iq type='set' to='me@chat.test' id='q'><query xmlns='urn:xmpp:mam:delete'><item id='m'/></query></iq>",
    ],
    [
      operations.editRequest({messageId, body: 'a\n <'}),
      toRoom('mam:muc:edit', "<item id='m'><body>a\n &lt;</body></item>"),
    ],
    [operations.unpin({messageId}), toRoom('muc:pin', "<unpinned id='m'/>")],
    [
      operations.readPins({channelId: ROOM, messageIds: ['a', 'b']}),
      toRoom('muc:pin', "<read id='a'/><read id='b'/>"),
    ],
    [
      operations.muteUser({channelId: ROOM, userId: 'u', duration: 60}),
      toRoom('muc:mute', "<muted jid='u@chat.test' ttl='60'/>"),
    ],
    [
      operations.reactionToMessageRequest({
        channelId: 'ann',
        messageId,
        emoji: "'/>",
        remove: true,
      }),
      "<iq id='q' type='set' to='me@chat.test'><query xmlns='urn:xmpp:msg:reactions'><remove mam_id='m' id='&apos;/&gt;' jid='me@chat.test/phone' /></query></iq>",
    ],
    [operations.pin({messageId: 'not loaded'}), undefined],
  ])('sends the expected stanza for operation %#', (thunk, frame) => {
    // Loads the message under the id "m" in the room. The last case uses an id that isn't loaded,
    // so its channel is unknown and no stanza is sent.
    receiveNewMessage(createMessage(1, {id: messageId, channelId: ROOM}));
    dispatch(thunk);
    // Generated ids differ in each run, so they are replaced by "q" before the comparison. If no
    // stanza was sent, the result is undefined.
    expect(frames[0]?.replace(/id='[\w-]{32,}'/, "id='q'")).toBe(frame);
  });
});
