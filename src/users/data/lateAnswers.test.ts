/*
 * Replays actions through the `blocks` and `followship` reducers to check what is kept when a read
 * and a change by the user overlap. After its title, each table row lists the actions in the order
 * in which they reach the reducer, then the expected outcome. A response counts as outdated if the
 * change came after its request was sent, even though the response arrives last. No store or
 * network is involved.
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
  const ask = getBlocksStatus.request('status', query);
  // Takes the blocks that the server reports, so a call without arguments means that `ann` isn't
  // blocked.
  const answer = (...found: BlockRecord[]) => getBlocksStatus.success('status', found, query);

  test.each<[string, UnknownAction[], BlockRecord[]]>([
    ['outlives a slow read', [ask, block, answer()], [record]],
    ["isn't brought back by one", [block, ask, unblock, answer(record)], []],
    ['ends with a later read', [block, ask, answer()], []],
  ])('%s', (_, actions, held) => {
    const {entities} = actions.reduce(blocks, blocks(undefined, {type: 'start'}));
    expect(Object.values(entities)).toEqual(held);
  });
});

describe('a follow', () => {
  const follow = followEntity.success('follow', {}, {userId: 'ann'});
  const unfollow = unfollowEntity.success('unfollow', {}, {userId: 'ann'});
  const ask = getFollowship.request('read', {id: 'ann'});
  const record = (following: boolean) => ({
    id: 'ann',
    following,
    followersCount: following ? 4 : 3,
  });
  const answer = (following: boolean) =>
    getFollowship.success('read', record(following), {id: 'ann'});

  // The follower count shows whether the follow was counted. In the first row, the response says 3
  // because it doesn't know of the follow, so the reducer must arrive at 4. In the second row, the
  // response already says 4, and adding the follow again would give 5.
  test.each<[string, UnknownAction[], boolean]>([
    ['outlives a slow first read', [ask, follow, answer(false)], true],
    ['counts once where the read knew of it', [ask, follow, answer(true)], true],
    ["isn't brought back by a slow read", [ask, answer(true), ask, unfollow, answer(true)], false],
    ['ends with a later read', [follow, ask, answer(false)], false],
  ])('%s', (_, actions, following) => {
    const {entities} = actions.reduce(followship, followship(undefined, {type: 'start'}));
    expect(entities.ann).toEqual(record(following));
  });

  test('counts where every read fails', () => {
    const fail = getFollowship.failure('read', 'down', {id: 'ann'});
    // The explicit `undefined` makes `reduce` start with the first action, so the reducer creates
    // its own initial state.
    const isFollowing = (...actions: UnknownAction[]) =>
      selectIsFollowing(
        {followship: actions.reduce(followship, undefined)} as unknown as RootState,
        {id: 'ann'},
      );
    expect(isFollowing(ask, fail)).toBeUndefined();
    expect(isFollowing(ask, fail, follow, ask, fail)).toBe(true);
    expect(isFollowing(ask, fail, follow, unfollow)).toBe(false);
  });
});
