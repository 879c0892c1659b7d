import {getOwn, isSafeKey} from '#/core/records';
import {makeSocialProfileId, type SocialProfile} from '#/feed/data/socialProfiles/types';
import type {NormalizedPosts, SentItem, SentOwnProfiles, SentReposters} from './types';

const present = <T extends object>(record: T) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value != null)) as T;

/** Splits each item into what all feeds share, what belongs to this feed, and its profiles. */
export function normalizePosts(items: readonly SentItem[]): NormalizedPosts {
  const entities: NormalizedPosts['entities'] = {};
  const keep = (profile: SocialProfile) => {
    const key = makeSocialProfileId(profile);
    entities.profiles ??= {};
    entities.profiles[key] = {...entities.profiles[key], ...profile};
    return key;
  };
  const keepAll = (profiles?: readonly SocialProfile[] | null) =>
    profiles?.filter(Boolean).map(keep);

  const usable = items.filter(item => isSafeKey(item?.id));
  for (const {type, last_interacted_at, socials, pinned, admin, ...item} of usable) {
    const post = present({
      ...item,
      profile: item.profile && keep(item.profile),
      creator: item.creator && keep(item.creator),
      mentions: keepAll(item.mentions),
    });
    const interaction = present({
      type,
      last_interacted_at,
      pinned,
      admin,
      socials:
        socials &&
        Object.fromEntries(
          Object.entries(socials).map(([name, social]) => [
            name,
            {...social, entities: keepAll(social?.entities)},
          ]),
        ),
    });
    const met = getOwn(entities.posts, item.id);
    entities.posts ??= {};
    entities.posts[item.id] = {
      post: {...met?.post, ...post},
      interaction: {...met?.interaction, ...interaction},
    };
  }
  return {result: usable.map(({id}) => id), entities};
}

export const normalizePost = (item: SentItem): NormalizedPosts<string> => ({
  ...normalizePosts([item]),
  result: item.id,
});

export const normalizeOwnProfiles = ({results, zelvan_admin}: SentOwnProfiles) => ({
  zelvan_admin,
  profiles: (results ?? []).map(
    ({can_comment, can_like, can_post, can_repost, can_stats, is_blacklisted, ...rest}) => ({
      profileV2: {can_comment, can_like, can_post, can_repost, can_stats, is_blacklisted},
      socialProfile: rest as SocialProfile,
    }),
  ),
});

export const normalizeReposters = ({results}: SentReposters) =>
  Object.fromEntries(
    (results ?? []).map(profile => [
      makeSocialProfileId(profile),
      {reposted: profile.reposted ?? false},
    ]),
  );

export const normalizeRelationships = (related: (SocialProfile & {identifier?: string})[]) => ({
  result: related.map(makeSocialProfileId),
  entities: {
    relationships: Object.fromEntries(
      related.map(({identifier, ...profile}) => [
        makeSocialProfileId(profile),
        {profile, identifier},
      ]),
    ),
  },
});
