import type {MembershipType, SessionPayload, SessionRecord} from './types';

export function getMembershipType(memberships?: readonly string[] | null): MembershipType {
  if (memberships?.includes('unlimited')) return 'unlimited';
  return memberships?.includes('premium') ? 'premium' : 'free';
}

const getUserIds = (requests?: ({user_id?: string} | null)[] | null): string[] =>
  (requests ?? []).flatMap(request => request?.user_id ?? []);

/** Converts the signed-in user's account from the service's format to the format of the store. */
export function mapSessionV1ToSession(payload: SessionPayload): SessionRecord {
  return {
    ...payload,
    guid: payload.id,
    friends_ids: payload.friends ?? [],
    membership: {type: getMembershipType(payload.memberships)},
    pending_friends: payload.pending_friends ?? [],
    pending_friendship_requests: payload.pending_friendship_requests ?? [],
    pending_friend_requests: getUserIds(payload.pending_friend_requests),
    pending_friendship: getUserIds(payload.pending_friendship),
    // Ignore the server's value, because the server doesn't keep it up to date.
    matches_played: 0,
    zelvan_points: payload.zelvan_points ?? 0,
    games: payload.games ?? {},
    platforms: payload.platforms ?? {},
    matching_sound: payload.matching_sound,
  };
}
