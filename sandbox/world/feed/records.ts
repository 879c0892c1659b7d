/*
 * Builds plain records from stored items: profiles, posts or comments as one viewer sees them, and
 * click and engagement totals. toItemRecord takes a feed entry, so a bare item must first be
 * wrapped by toFeedEntry. Nothing here changes an item; the counts are taken anew on each call.
 */
import type {Player} from '../players';
import type {World} from '../world';
import type {FeedEntry} from './feed';
import {type FeedItem, type ProfileRef, toUserRef} from './item';

export function toProfileRecord(world: World, {id, type}: ProfileRef) {
  if (type === 'organizer') {
    const {name, avatar, verified} = world.organizers.get(id);
    return {id, type, name, avatar, verified};
  }
  const {nickname: name, avatar, verified} = world.getPlayer(id);
  return {id, type, name, avatar, verified};
}

/**
 * Without reposters, the record's last_interacted_at equals its created_at, and its socials stay
 * empty.
 */
export const toFeedEntry = (item: FeedItem): FeedEntry => ({item, time: item.time, reposters: []});

/** Converts a feed entry to the post service's format, as seen by one viewer. */
export function toItemRecord(world: World, viewer: Player, {item, time, reposters}: FeedEntry) {
  const getProfile = (profile: ProfileRef) => toProfileRecord(world, profile);
  // The comment count includes comments that the viewer can't see; hidden_child_count tells how
  // many those are.
  const {comments, likes, reposts} = item;
  // Only the first three reposters get a profile, but the count covers them all: five reposters
  // give three entities and a count of 5.
  const entities = reposters.slice(0, 3).map(id => getProfile(toUserRef(id)));
  return {
    id: item.id,
    type: item.parent ? 'comment' : 'post',
    body: item.body,
    created_at: item.time,
    last_interacted_at: time,
    profile: getProfile((item.parent ?? item).author),
    creator: getProfile(item.author),
    mentions: (item.mentions ?? []).map(getProfile),
    references: item.references ?? [],
    engagements: {
      like: {count: likes.size, engaged: likes.has(viewer.id)},
      repost: {count: reposts.size, engaged: reposts.has(viewer.id)},
      comment: {count: comments.length, engaged: comments.some(c => c.author.id === viewer.id)},
      view: {count: item.views, engaged: false},
    },
    socials: entities.length ? {repost: {name: 'repost', count: reposters.length, entities}} : {},
    pinned: Boolean(item.isPinned),
    objectionable: Boolean(item.isSensitive),
    status: item.isHidden ? 'hidden' : 'visible',
    hidden_child_count: comments.filter(comment => !world.feed.canSee(viewer, comment)).length,
  };
}

/**
 * Targets that aren't listed keep their raw name. The two profile links share a label but stay
 * separate targets.
 */
const CLICK_NAMES: Record<string, string> = {
  profile_link: 'Profile',
  organizer_link: 'Profile',
  embed: 'Attachment',
  post_expand: 'Show more',
  url: 'Link',
  mention: 'Mention',
  like: 'Like',
  repost: 'Repost',
  share: 'Share',
};

const summarizeCounts = (counts: [name: string, count: number][]) => ({
  count: counts.reduce((sum, [, count]) => sum + count, 0),
  targets: counts.map(([name, count]) => ({name, count})),
});

export const toStatsRecord = ({views, clicks, likes, reposts, comments}: FeedItem) => ({
  view: {count: views},
  click: summarizeCounts(
    [...clicks].map(([target, count]) => [CLICK_NAMES[target] ?? target, count]),
  ),
  engagement: summarizeCounts([
    ['Likes', likes.size],
    ['Reposts', reposts.size],
    ['Comments', comments.length],
  ]),
});
