/*
 * Checks the friend search, the split into online and offline friends, and the online status per
 * channel against one shared state. Changed states are copies of it, so the memoised selectors see
 * new inputs only where something differs.
 */
import type {RootState} from '#/app/rootReducer';
import type {VCard} from '../vCards/types';
import {makeSelectFriendsSearch, selectOfflineFriendsIds, selectOnlineFriendsIds} from './friends';
import {selectIsOnlineIn} from './hooks';

/**
 * By lowercase nickname the order is ann (anK), cardless (Bo), kilo (kilo.byte), zed (Zed). Kilo
 * is offline in general but present in the room, where an empty object is enough to count.
 */
const state = {
  session: {friends_ids: ['zed', 'kilo', 'cardless', 'ann']},
  vCards: {zed: {n: 'Zed'}, kilo: {n: 'kilo.byte'}, ann: {n: 'anK'}},
  // The user "cardless" has no vCard, so the nickname must come from the user summaries.
  userSummaries_next: {entities: {cardless: {nickname: 'Bo'}, zed: {nickname: 'Old name'}}},
  chatPresences: {zed: true, ann: true, kilo: false},
  channels: {room: {channelType: 'HUB'}, zed: {channelType: 'USER'}},
  groupChatPresences: {room_kilo: {}},
} as unknown as RootState;

// 'old' finds nobody because the vCard name 'Zed' wins over the summary's 'Old name'. '.' and '('
// are matched literally, not as regular expressions.
test.each([
  ['', ['ann', 'cardless', 'kilo', 'zed']],
  ['bo', ['cardless']],
  ['old', []],
  ['K', ['ann', 'kilo']],
  ['.', ['kilo']],
  ['(', []],
])('finds friends whose nickname contains "%s"', (query, ids) => {
  expect(makeSelectFriendsSearch()(state, {query})).toEqual(ids);
});

test('separates online and offline friends, and ignores the presence of other users', () => {
  const online = selectOnlineFriendsIds(state);
  expect(online).toEqual(['ann', 'zed']);
  expect(selectOfflineFriendsIds(state)).toEqual(['cardless', 'kilo']);
  const later = {...state, chatPresences: {...state.chatPresences, stranger: true}} as RootState;
  expect(selectOnlineFriendsIds(later)).toBe(online);
});

test('sorts friends again after a change of nickname, but not of availability', () => {
  // This call fills the selector's cache. If the test ran alone without it, the spy would see the
  // first sort.
  expect(selectOnlineFriendsIds(state)).toEqual(['ann', 'zed']);
  const withCard = (card: VCard) =>
    ({...state, vCards: {...state.vCards, zed: {...state.vCards.zed, ...card}}}) as RootState;
  const sort = jest.spyOn(Array.prototype, 'sort');
  selectOnlineFriendsIds(withCard({h: 'dnd'}));
  // Read the count before `mockRestore`, which also resets the recorded calls.
  const sorts = sort.mock.calls.length;
  sort.mockRestore();
  expect(sorts).toBe(0);
  expect(selectOnlineFriendsIds(withCard({n: 'Abe'}))).toEqual(['zed', 'ann']);
});

test.each([
  [{userId: 'zed'}, true],
  [{userId: 'zed', channelId: 'zed'}, true],
  [{userId: 'zed', channelId: 'room'}, false],
  [{userId: 'kilo', channelId: 'room'}, true],
  [{userId: 'kilo'}, false],
  [{}, false],
])('%j is online: %s', (where, isOnline) => {
  expect(selectIsOnlineIn(state, where)).toBe(isOnline);
});
