/*
 * Reshapes server responses into records keyed by ID, so that reducers can merge them without
 * searching lists. `normalizePosts` does the main work: it replaces nested profiles with their
 * keys, collects the profiles once per key, and leaves the order of the page in `result`. The
 * smaller functions do the same kind of split for single posts, the user's own profiles, reposters
 * and relationships.
 */
import {getOwn, isSafeKey} from '#/core/records';
import {makeSocialProfileId, type SocialProfile} from '#/feed/data/socialProfiles/types';
import type {NormalizedPosts, OwnProfilesResponse, PostResponse, RepostersResponse} from './types';

/**
 * Drops null and undefined but keeps `false`, `0` and empty strings. This matters when records are
 * merged by spreading, because a null field would overwrite a known value.
 */
const omitNullish = <T extends object>(record: T) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value != null)) as T;

/**
 * Splits each item into the fields that are the same in every feed (`post`), the fields that depend
 * on the feed (`interaction`), and the profiles.
 */
export function normalizePosts(items: readonly PostResponse[]): NormalizedPosts {
  // `posts` and `profiles` are created on first use, so they are absent if there is nothing to
  // store.
  const entities: NormalizedPosts['entities'] = {};
  // Merges the profile into what earlier items said about it, with later fields winning, and
  // returns the key that replaces it in the post.
  const storeProfile = (profile: SocialProfile) => {
    const key = makeSocialProfileId(profile);
    entities.profiles ??= {};
    entities.profiles[key] = {...entities.profiles[key], ...profile};
    return key;
  };
  // A missing list stays undefined, so `omitNullish` drops the field. An empty list is kept.
  const storeProfiles = (profiles?: readonly SocialProfile[] | null) =>
    profiles?.filter(Boolean).map(storeProfile);

  // `result` is built from the same filtered list, so each ID in it has an entry in
  // `entities.posts`.
  const validItems = items.filter(item => isSafeKey(item?.id));
  for (const {type, last_interacted_at, socials, pinned, admin, ...item} of validItems) {
    const post = omitNullish({
      ...item,
      profile: item.profile && storeProfile(item.profile),
      creator: item.creator && storeProfile(item.creator),
      mentions: storeProfiles(item.mentions),
    });
    // `pinned: false` survives here while a missing or null `pinned` is left out. `updatePins`
    // relies on this difference: false can remove a stored pin, but a missing field keeps it.
    const interaction = omitNullish({
      type,
      last_interacted_at,
      pinned,
      admin,
      socials:
        socials &&
        Object.fromEntries(
          Object.entries(socials).map(([name, social]) => [
            name,
            {...social, entities: storeProfiles(social?.entities)},
          ]),
        ),
    });
    // An item can occur twice in a page. If the first copy has `pinned: true` and the second has
    // no `pinned`, the merged interaction stays pinned.
    const existing = getOwn(entities.posts, item.id);
    entities.posts ??= {};
    entities.posts[item.id] = {
      post: {...existing?.post, ...post},
      interaction: {...existing?.interaction, ...interaction},
    };
  }
  return {result: validItems.map(({id}) => id), entities};
}

export const normalizePost = (item: PostResponse): NormalizedPosts<string> => ({
  ...normalizePosts([item]),
  result: item.id,
});

/**
 * Separates the rights from the profile's other fields, since they are stored apart.
 */
export const normalizeOwnProfiles = ({results, zelvan_admin}: OwnProfilesResponse) => ({
  zelvan_admin,
  profiles: (results ?? []).map(
    ({can_comment, can_like, can_post, can_repost, can_stats, is_blacklisted, ...rest}) => ({
      profileV2: {can_comment, can_like, can_post, can_repost, can_stats, is_blacklisted},
      socialProfile: rest as SocialProfile,
    }),
  ),
});

/**
 * If a profile is listed twice, its last entry counts.
 */
export const normalizeReposters = ({results}: RepostersResponse) =>
  Object.fromEntries(
    (results ?? []).map(profile => [
      makeSocialProfileId(profile),
      {reposted: profile.reposted ?? false},
    ]),
  );

export const normalizeRelationships = (profiles: (SocialProfile & {identifier?: string})[]) => ({
  result: profiles.map(makeSocialProfileId),
  entities: {
    relationships: Object.fromEntries(
      profiles.map(({identifier, ...profile}) => [
        makeSocialProfileId(profile),
        {profile, identifier},
      ]),
    ),
  },
});
