import type {UnknownAction} from '@reduxjs/toolkit';
import {friendRequestReceivedAction, friendRequestsUpdateAction} from './events';
import {acceptFriendRequests, getFriendRequests, getFriendRequestsCount} from './requests';
import {friendRequests, friendRequestsCount} from './slice';

const args = {userId: 'me', requestIds: ['ann']};
const sent = acceptFriendRequests.request('accept', args);
const answer = acceptFriendRequests.success('accept', {users: ['ann']}, args);
const push = (count?: number) =>
  friendRequestsUpdateAction({accepted_users: [{id: 'ann'}], count}, 'me');
const asksAgain = friendRequestReceivedAction({created_at: '', requesting_user: {id: 'ann'}}, 'me');

test.each<[string, UnknownAction[], number]>([
  ['the answer, then the push', [sent, answer, push()], 4],
  ['the push, then the answer', [sent, push(), answer], 4],
  ['a push with the number, then the answer', [sent, push(4), answer], 4],
  ['a push that knows better', [sent, answer, push(9)], 9],
  ['the same sender twice', [sent, answer, asksAgain, push()], 4],
  ['the same sender, whose second request was never pushed', [sent, answer, sent, answer], 3],
])('an answered request counts once: %s', (_, actions, count) => {
  const five = getFriendRequestsCount.success('count', {count: 5}, {userId: 'me'});
  const state = actions.reduce(friendRequestsCount, friendRequestsCount(undefined, five));
  expect(state.entity).toBe(count);
});

test("a page that left before an answer doesn't bring the request back", () => {
  const page = ['ann', 'bob'].map(id => ({createdAt: '', user: {id}}));
  const asked = friendRequests(undefined, getFriendRequests.request('page', {userId: 'me'}));
  const late = getFriendRequests.success('page', page, {userId: 'me'});
  expect(Object.keys([answer, late].reduce(friendRequests, asked).entities)).toEqual(['bob']);
});

test('a request that was answered elsewhere goes, and one that is newer than the page stays', () => {
  const asking = getFriendRequests.request('page', {userId: 'me'});
  const listing = (...ids: string[]) =>
    getFriendRequests.success(
      'page',
      ids.map(id => ({createdAt: '', user: {id}})),
      {userId: 'me'},
    );
  const actions = [listing('bob', 'cy'), asking, asksAgain, listing('cy')];
  const {entities} = actions.reduce(friendRequests, friendRequests(undefined, asking));
  expect(Object.keys(entities)).toEqual(['cy', 'ann']);
});
