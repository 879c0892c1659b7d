/*
 * Checks how the conversion of the account fills the gaps of a sparse payload.
 */
import {mapSessionV1ToSession} from './mapSession';
import type {SessionPayload} from './types';

test('replaces missing fields with empty values', () => {
  // 'plus' is neither 'unlimited' nor 'premium', so the type becomes 'free'. The 7 must be
  // discarded for 0.
  const payload = {id: 'me', memberships: ['plus'], matches_played: 7, friends: null};
  expect(mapSessionV1ToSession(payload as unknown as SessionPayload)).toEqual({
    ...payload,
    guid: 'me',
    membership: {type: 'free'},
    matches_played: 0,
    zelvan_points: 0,
    games: {},
    platforms: {},
    friends_ids: [],
    pending_friends: [],
    pending_friendship_requests: [],
    pending_friend_requests: [],
    pending_friendship: [],
    matching_sound: undefined,
  });
});
