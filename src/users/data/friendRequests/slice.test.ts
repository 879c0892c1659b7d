import type {UnknownAction} from '@reduxjs/toolkit';
import {friendRequestReceivedAction, friendRequestsUpdateAction} from './events';
import {acceptFriendRequests, getFriendRequests, getFriendRequestsCount} from './requests';
import {friendRequests, friendRequestsCount} from './slice';

const args = {userId: 'me', requestIds: ['ann']};
const request = acceptFriendRequests.request('accept', args);
const response = acceptFriendRequests.success('accept', {users: ['ann']}, args);
const push = (count?: number) =>
  friendRequestsUpdateAction({accepted_users: [{id: 'ann'}], count}, 'me');
const newRequestEvent = friendRequestReceivedAction(
  {created_at: '', requesting_user: {id: 'ann'}},
  'me',
);

test.each<[string, UnknownAction[], number]>([
  ['the answer, then the push', [request, response, push()], 4],
  ['the push, then the answer', [request, push(), response], 4],
  ['a push with the number, then the answer', [request, push(4), response], 4],
  ['a push that knows better', [request, response, push(9)], 9],
  ['the same sender twice', [request, response, newRequestEvent, push()], 4],
  [
    'the same sender, whose second request was never pushed',
    [request, response, request, response],
    3,
  ],
])('an answered request counts once: %s', (_, actions, count) => {
  const five = getFriendRequestsCount.success('count', {count: 5}, {userId: 'me'});
  const state = actions.reduce(friendRequestsCount, friendRequestsCount(undefined, five));
  expect(state.entity).toBe(count);
});

test("a page that left before an answer doesn't bring the request back", () => {
  const page = ['ann', 'bob'].map(id => ({createdAt: '', user: {id}}));
  const afterRequest = friendRequests(undefined, getFriendRequests.request('page', {userId: 'me'}));
  const lateResponse = getFriendRequests.success('page', page, {userId: 'me'});
  expect(
    Object.keys([response, lateResponse].reduce(friendRequests, afterRequest).entities),
  ).toEqual(['bob']);
});

test('a request that was answered elsewhere goes, and one that is newer than the page stays', () => {
  const request = getFriendRequests.request('page', {userId: 'me'});
  const createResponse = (...ids: string[]) =>
    getFriendRequests.success(
      'page',
      ids.map(id => ({createdAt: '', user: {id}})),
      {userId: 'me'},
    );
  const actions = [createResponse('bob', 'cy'), request, newRequestEvent, createResponse('cy')];
  const {entities} = actions.reduce(friendRequests, friendRequests(undefined, request));
  expect(Object.keys(entities)).toEqual(['cy', 'ann']);
});
