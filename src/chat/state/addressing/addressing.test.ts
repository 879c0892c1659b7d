/*
 * Tests that channel ids survive a round trip through building and parsing, that addresses are
 * assembled and split correctly, and that stanza senders are told apart. The address and sender
 * tests depend on the two domains set below.
 */
import {getJidNodeChannelType, guidToJidNode, jidNodeToGuid} from './channelIds';
import {getOccupantUserId, jidConstructor, selectDomain, selectNode, selectResource} from './jids';
import {isFromRoom, isOwnAccount, isOwnAccountOrServer} from './senders';

// The helpers look up the domains on each call, not on import, so setting them after the imports
// is early enough.
Object.assign(globalThis, {__XMPP_DOMAIN__: 'chat.test', __XMPP_ROOM_DOMAIN__: 'rooms.test'});
const guid = '0a-1b-2c-3d-4e';

// PARTY has no row because its id looks like a team's and is parsed back as TEAM.
test.each([
  ['USER', guid, undefined],
  ['HUB', `hub-${guid}-general`, undefined],
  ['NESTED_HUB', `hub-${guid}-5f-6a`, '5f-6a'],
  ['TEAM', `team-${guid}`, undefined],
  ['MATCH_ROOM', `match-${guid}`, undefined],
  ['MATCH_TEAM', `team-${guid}_faction1`, 'faction1'],
  ['CHAMPIONSHIP', `championship-${guid}-general`, undefined],
  ['LOBBY', `lobby-${guid}-general`, undefined],
] as const)('creates and parses the id of a %s channel', (channelType, channelId, secondaryId) => {
  expect(guidToJidNode({guid, secondaryId, channelType})).toBe(channelId);
  expect(getJidNodeChannelType(channelId)).toBe(channelType);
  expect(jidNodeToGuid(channelId)).toEqual({guid, secondaryId});
});

test('creates and parses XMPP addresses', () => {
  expect(jidConstructor({channelType: 'USER', channelId: 'a', resource: 'x'})).toBe('a@chat.test');
  expect(jidConstructor({channelType: 'HUB', channelId: 'h', resource: 'x'})).toBe(
    'h@rooms.test/x',
  );
  const parts = (jid: string) => [selectNode(jid), selectDomain(jid), selectResource(jid)];
  expect(parts('h@rooms.test/x')).toEqual(['h', 'rooms.test', 'x']);
  // Without an "@" the domain is false, but a missing resource is undefined, which doesn't count
  // as an error.
  expect(parts('abc')).toEqual(['abc', false, undefined]);
  expect(parts('')).toEqual([false, false, false]);
  expect(getOccupantUserId('h@rooms.test/x@chat.test')).toBe('x');
});

test.each([
  // Columns: the sender, and the result of each function that the test calls.
  [undefined, true, true, false],
  ['me@chat.test', true, true, false],
  ['me@chat.test/laptop', false, true, false],
  ['chat.test', false, true, false],
  ['me@evil.test', false, false, false],
  ['eve@chat.test/x@rooms.test', false, false, false],
  ['hub@rooms.test', false, false, true],
  ['hub@rooms.test/me@chat.test', false, false, false],
])('checks what the sender %s is allowed to send', (from, ...rights) => {
  expect([isOwnAccount(from, 'me'), isOwnAccountOrServer(from, 'me'), isFromRoom(from)]).toEqual(
    rights,
  );
});
