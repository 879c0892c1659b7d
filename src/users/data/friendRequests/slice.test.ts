/*
 * Checks that the list and the count of friend requests stay correct when responses and realtime
 * events arrive in different orders. The tests need no store: they build actions by hand and
 * reduce them over a slice's state. The order of the actions in an array therefore stands for the
 * order in which things happen in the app.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {friendRequestReceivedAction, friendRequestsUpdateAction} from './events';
import {acceptFriendRequests, getFriendRequests, getFriendRequestsCount} from './requests';
import {friendRequests, friendRequestsCount} from './slice';

const args = {userId: 'me', requestIds: ['ann']};
const request = acceptFriendRequests.request('accept', args);
const response = acceptFriendRequests.success('accept', {users: ['ann']}, args);
/**
 * Without a count, the event only reports who was answered, so the reducer has to do the
 * subtraction itself.
 */
const push = (count?: number) =>
  friendRequestsUpdateAction({accepted_users: [{id: 'ann'}], count}, 'me');
const newRequestEvent = friendRequestReceivedAction(
  {created_at: '', requesting_user: {id: 'ann'}},
  'me',
);

// Each case starts from a count of 5. In the first one, the response subtracts Ann's request (4),
// and the event finds her already subtracted (still 4). In the last one, the second `request`
// clears her entry, so the second response subtracts again (3).
test.each<[string, UnknownAction[], number]>([
  ['a response before the event', [request, response, push()], 4],
  ['an event before the response', [request, push(), response], 4],
  ['an event with a count before the response', [request, push(4), response], 4],
  ['an event with a different count', [request, response, push(9)], 9],
  ['a second request from the same sender', [request, response, newRequestEvent, push()], 4],
  ['a second request whose event was missed', [request, response, request, response], 3],
])('subtracts each answered request exactly once after %s', (_, actions, count) => {
  const five = getFriendRequestsCount.success('count', {count: 5}, {userId: 'me'});
  const state = actions.reduce(friendRequestsCount, friendRequestsCount(undefined, five));
  expect(state.entity).toBe(count);
});

test("an outdated page doesn't restore an answered request", () => {
  const page = ['ann', 'bob'].map(id => ({createdAt: '', user: {id}}));
  // The page must be requested before Ann is accepted. Otherwise, its response wouldn't count as
  // outdated for her.
  const afterRequest = friendRequests(undefined, getFriendRequests.request('page', {userId: 'me'}));
  const lateResponse = getFriendRequests.success('page', page, {userId: 'me'});
  expect(
    Object.keys([response, lateResponse].reduce(friendRequests, afterRequest).entities),
  ).toEqual(['bob']);
});

test('removes requests that no page lists, but keeps those that are newer than the page', () => {
  const request = getFriendRequests.request('page', {userId: 'me'});
  const createResponse = (...ids: string[]) =>
    getFriendRequests.success(
      'page',
      ids.map(id => ({createdAt: '', user: {id}})),
      {userId: 'me'},
    );
  // The second `request` resets the loaded pages and new senders, so the final page is compared
  // with Ann's later event only. Bob is neither listed nor new, so he is removed.
  const actions = [createResponse('bob', 'cy'), request, newRequestEvent, createResponse('cy')];
  const {entities} = actions.reduce(friendRequests, friendRequests(undefined, request));
  expect(Object.keys(entities)).toEqual(['cy', 'ann']);
});

/**
 * With a limit of 2, a page with fewer than two rows is the last one.
 */
const createPageActions = (offset: number, ...ids: string[]) => {
  const page = {userId: 'me', limit: 2, offset};
  const rows = ids.map(id => ({createdAt: '', user: {id}}));
  return [
    getFriendRequests.request(`${offset}`, page, page),
    getFriendRequests.success(`${offset}`, rows, page, page),
  ] as const;
};

// In the first case, the new first page has one row, so the list ends there, and Ann and Cy are
// removed. In the second case, it is full and the next page hasn't been loaded again, so nothing
// is removed.
test.each([
  ['removes the requests of later pages once an earlier page is the last one', 'bob', 'bob'],
  ['keeps a request that might have moved to a later page', 'dee ann', 'ann bob cy dee'],
])('%s', (_, firstPage, remaining) => {
  const actions = [
    ...createPageActions(0, 'ann', 'bob'),
    ...createPageActions(2, 'cy'),
    ...createPageActions(0, ...firstPage.split(' ')),
  ];
  // No reducer handles the empty type, so this returns the initial state.
  const {entities} = actions.reduce(friendRequests, friendRequests(undefined, {type: ''}));
  expect(Object.keys(entities).join(' ')).toBe(remaining);
});

test.each(['first', 'last'])(
  'removes only requests that no page lists if the %s page is loaded first',
  order => {
    const before = [...createPageActions(0, 'bob', 'cy'), ...createPageActions(2, 'dee')];
    // While the app was offline, "bob" was answered, and "dee" moved to the first page.
    const firstPage = createPageActions(0, 'cy', 'dee');
    // An empty page also marks the end of the list.
    const lastPage = createPageActions(2);
    const [early, late] = order === 'first' ? [firstPage, lastPage] : [lastPage, firstPage];
    const refetch = [firstPage[0], lastPage[0], newRequestEvent, early[1]];
    const state = [...before, ...refetch].reduce(
      friendRequests,
      friendRequests(undefined, {type: ''}),
    );
    // One of the two pages is still missing, so Bob has to stay.
    expect(Object.keys(state.entities)).toEqual(['bob', 'cy', 'dee', 'ann']);
    expect(Object.keys(friendRequests(state, late[1]).entities)).toEqual(['cy', 'dee', 'ann']);
  },
);
