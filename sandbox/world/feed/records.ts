import type {Player} from '../players';
import type {World} from '../world';
import type {Placed} from './feed';
import {type Item, user, type Who} from './item';

export function profileRecord(world: World, {id, type}: Who) {
  if (type === 'organizer') {
    const {name, avatar, verified} = world.organizers.get(id);
    return {id, type, name, avatar, verified};
  }
  const {nickname: name, avatar, verified} = world.player(id);
  return {id, type, name, avatar, verified};
}

export const alone = (item: Item): Placed => ({item, time: item.time, reposters: []});

/** An item as its service sends it to one viewer. */
export function itemRecord(world: World, viewer: Player, {item, time, reposters}: Placed) {
  const profile = (who: Who) => profileRecord(world, who);
  const {comments, likes, reposts} = item;
  const entities = reposters.slice(0, 3).map(id => profile(user(id)));
  return {
    id: item.id,
    type: item.parent ? 'comment' : 'post',
    body: item.body,
    created_at: item.time,
    last_interacted_at: time,
    profile: profile((item.parent ?? item).author),
    creator: profile(item.author),
    mentions: (item.mentions ?? []).map(profile),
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
    hidden_child_count: comments.filter(comment => !world.feed.sees(viewer, comment)).length,
  };
}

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

const split = (counts: [name: string, count: number][]) => ({
  count: counts.reduce((sum, [, count]) => sum + count, 0),
  targets: counts.map(([name, count]) => ({name, count})),
});

export const statsRecord = ({views, clicks, likes, reposts, comments}: Item) => ({
  view: {count: views},
  click: split([...clicks].map(([target, count]) => [CLICK_NAMES[target] ?? target, count])),
  engagement: split([
    ['Likes', likes.size],
    ['Reposts', reposts.size],
    ['Comments', comments.length],
  ]),
});
