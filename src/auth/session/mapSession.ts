import type {MembershipType, SessionPayload, SessionRecord} from './types';

export function getMembershipType(memberships?: readonly string[] | null): MembershipType {
  if (memberships?.includes('unlimited')) return 'unlimited';
  return memberships?.includes('premium') ? 'premium' : 'free';
}

const getUserIds = (requests?: ({user_id?: string} | null)[] | null): string[] =>
  (requests ?? []).flatMap(request => request?.user_id ?? []);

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
    // Ignore the number from the service, because it isn't kept up to date there.
    matches_played: 0,
    zelvan_points: payload.zelvan_points ?? 0,
    games: payload.games ?? {},
    platforms: payload.platforms ?? {},
    matching_sound: payload.matching_sound,
  };
}
