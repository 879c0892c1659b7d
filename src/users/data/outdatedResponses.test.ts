/*
 * Checks that a response can't undo a block or follow that changed after its request was sent,
 * while the response to a later request can. The tests build the actions by hand and feed them to
 * the reducers with `reduce`, so the order in the arrays alone decides which response is outdated.
 * A request and its response carry the same first argument and the same query.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {blockEntity, getBlocksStatus, unblockEntity} from './blocks/requests';
import {blocks} from './blocks/slice';
import type {BlockRecord} from './blocks/types';
import {followEntity, getFollowship, unfollowEntity} from './followship/requests';
import {selectIsFollowing} from './followship/selectors';
import {followship} from './followship/slice';

describe('a block', () => {
  const change = {userId: 'me', entityId: 'ann', entityType: 'user', blockType: 'social'} as const;
  const record: BlockRecord = {blocked: {id: 'ann', type: 'user'}, type: 'social'};
  const query = {userId: 'me', entities: {users: ['ann']}};
  const block = blockEntity.success('block', record, change);
  const unblock = unblockEntity.success('unblock', record, change);
  const request = getBlocksStatus.request('status', query);
  const respond = (...found: BlockRecord[]) => getBlocksStatus.success('status', found, query);

  // In the second row, the request is sent while the block still exists, so its response contains
  // the block. The unblocking comes later and must win, which leaves an empty list.
  test.each<[string, UnknownAction[], BlockRecord[]]>([
    ["isn't removed by an outdated response", [request, block, respond()], [record]],
    ["isn't restored by an outdated response", [block, request, unblock, respond(record)], []],
    ['is removed by a newer response', [block, request, respond()], []],
  ])('%s', (_, actions, expected) => {
    const {entities} = actions.reduce(blocks, blocks(undefined, {type: 'start'}));
    // Only the records are compared, not the keys under which they are stored.
    expect(Object.values(entities)).toEqual(expected);
  });
});

describe('a follow', () => {
  const follow = followEntity.success('follow', {}, {userId: 'ann'});
  const unfollow = unfollowEntity.success('unfollow', {}, {userId: 'ann'});
  const request = getFollowship.request('read', {id: 'ann'});
  const record = (following: boolean) => ({
    id: 'ann',
    following,
    followersCount: following ? 4 : 3,
  });
  const respond = (following: boolean) =>
    getFollowship.success('read', record(following), {id: 'ann'});

  // The third row covers unfollowing: the first response stores 4 followers, the unfollowing
  // lowers this to 3, and the outdated response with 4 must not raise it again.
  test.each<[string, UnknownAction[], boolean]>([
    ["isn't removed by an outdated first response", [request, follow, respond(false)], true],
    ['is counted once if the response already includes it', [request, follow, respond(true)], true],
    [
      "isn't restored by an outdated response",
      [request, respond(true), request, unfollow, respond(true)],
      false,
    ],
    ['is removed by a newer response', [follow, request, respond(false)], false],
  ])('%s', (_, actions, following) => {
    const {entities} = actions.reduce(followship, followship(undefined, {type: 'start'}));
    expect(entities.ann).toEqual(record(following));
  });

  test('is known even if the follow state never loads', () => {
    const fail = getFollowship.failure('read', 'down', {id: 'ann'});
    const isFollowing = (...actions: UnknownAction[]) =>
      selectIsFollowing(
        {followship: actions.reduce(followship, undefined)} as unknown as RootState,
        {id: 'ann'},
      );
    // `undefined` means that the follow state is unknown, which differs from `false`. The user's
    // own follow settles it, and the second failure must not discard that.
    expect(isFollowing(request, fail)).toBeUndefined();
    expect(isFollowing(request, fail, follow, request, fail)).toBe(true);
    expect(isFollowing(request, fail, follow, unfollow)).toBe(false);
  });
});
