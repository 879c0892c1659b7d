/*
 * Translates users between the snake case network format and the camel case store format.
 * `mapUserV1ToUser` renames the top-level fields and derives the nested ones, but leaves game
 * profiles in snake case. `convertUserResponseKeys` then converts those too. The remaining two
 * functions go the opposite way and start from a user in the store's format.
 */
import {getMembershipType} from '#/auth/session/mapSession';
import {camelizeKeys, decamelize, decamelizeExcludingFields} from '#/core/keys';
import type {SavedUser, User, UserV1} from './types';

/**
 * These names are the same in both formats. `mapUserV1ToUser` drops a response field that is
 * neither listed here or in `RENAMED_FIELDS` nor read there by name.
 */
const UNCHANGED_FIELDS = [
  ...['nickname', 'avatar', 'country', 'flag', 'verified', 'status', 'about', 'website', 'socials'],
  ...['games', 'memberships', 'settings', 'timezone', 'email', 'phone', 'mfa', 'firstname'],
  ...['lastname', 'gender', 'birthdate', 'address', 'city', 'tags', 'version'],
];

/**
 * Maps stored names to response names. `satisfies` rejects keys that `User` lacks, but accepts any
 * string as the response name.
 */
const RENAMED_FIELDS = {
  guid: 'id',
  coverImageUrl: 'cover_image_url',
  userType: 'user_type',
  registrationStatus: 'registration_status',
  zelvanPoints: 'zelvan_points',
  friendsIds: 'friends',
  pendingFriendshipRequests: 'pending_friendship_requests',
  matchingSound: 'matching_sound',
  emailVerified: 'email_verified',
  phoneVerified: 'phone_verified',
  postalCode: 'postal_code',
  newsletterMarketing: 'newsletter_marketing',
  notificationTournamentJoinedStarts: 'notification_about_tournaments',
  activeTeamId: 'active_team_id',
  activatedAt: 'activated_at',
  createdAt: 'created_at',
  updatedAt: 'updated_at',
  updatedBy: 'updated_by',
} satisfies Partial<Record<keyof User, string>>;

/** Omits undefined fields, because they would overwrite the session's values in a merge. */
const pickDefinedFields = (fields: unknown[][]) =>
  Object.fromEntries(fields.filter(([, value]) => value !== undefined));

const mapGames = <G, T>(games: Record<string, G> | null | undefined, map: (profile: G) => T) =>
  Object.fromEntries(Object.entries(games ?? {}).map(([id, profile]) => [id, map(profile)]));

export function mapUserV1ToUser(response: UserV1): SavedUser {
  return {
    ...pickDefinedFields([
      ...UNCHANGED_FIELDS.map(name => [name, response[name]]),
      ...Object.entries(RENAMED_FIELDS).map(([name, responseName]) => [
        name,
        response[responseName],
      ]),
      ['steamId', response.platforms?.steam?.id],
      ['steamId64', response.platforms?.steam?.id64],
    ]),
    entityType: 'user',
    streaming: pickDefinedFields([['twitchId', response.streaming?.twitch_id]]),
    lastQuickMatches: mapGames(response.games, profile => ({region: profile?.region})),
    membership: {type: getMembershipType(response.memberships)},
    ongoingRooms: {},
    ongoingTournaments: {},
  };
}

/** Converts all keys to camel case, except for game IDs such as "lol_EUW". */
export function convertUserResponseKeys({games, ...user}: SavedUser | User): User {
  // `games` is taken out first, because `camelizeKeys` would also change the IDs. If it is null or
  // missing, the result has no `games` key.
  return {
    ...camelizeKeys<User>(user),
    ...(games && {games: mapGames<unknown, object>(games, camelizeKeys)}),
  };
}

export const mapUserToPartialUserV1 = (user: User): UserV1 => ({
  ...decamelizeExcludingFields<object>(user, 'guid'),
  id: user.guid,
});

export function decamelizeUser({games, ...user}: Partial<User>) {
  // Drops games with an empty or null profile: `{lol_EUW: {skillLevel: 4}, unplayed: {}}` keeps
  // only `lol_EUW`.
  const playedGames = Object.entries(games ?? {}).filter(
    ([, game]) => Object.keys(game ?? {}).length,
  );
  return {
    ...decamelize<object>(user),
    games: mapGames(Object.fromEntries(playedGames), decamelize),
  };
}
