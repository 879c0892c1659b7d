import {HttpError} from '../../http';
import type {Player} from '../players';
import {EDGE_CASE_PLAYERS, getPlayerId, makeId, type Nickname, ORGANIZERS} from '../story';
import type {World} from '../world';
import {createItem, type FeedItem, type ItemContent, type ProfileRef, toUserRef} from './item';
import {COMMENTS, createSeededItems} from './seed';

/** A post in a feed. If followed profiles have reposted the post, `time` is their last repost's. */
export interface FeedEntry {
  item: FeedItem;
  time: number;
  reposters: string[];
}

const FAN_NICKNAMES: Nickname[] = ['Mirelle', 'Jun', 'Oona', 'Tarkin_9'];

/** Posts and comments, and the rules for who can see them. */
export class Feed {
  /** Delay in ms until scripted players react to the demo player. `undefined` disables this. */
  replyDelay: number | undefined = 4000;
  /** The players who have chosen not to see sensitive posts. */
  readonly sensitiveContentFilterIds = new Set<string>();
  /** Deleted posts and comments. Simulations need them to check that no post was lost. */
  readonly removedItems: FeedItem[] = [];
  private cachedItems?: Map<string, FeedItem>;
  private createdCount = 0;
  private lastTime = 0;

  constructor(private readonly world: World) {}

  private get itemsById(): Map<string, FeedItem> {
    this.cachedItems ??= new Map(createSeededItems(this.world).map(item => [item.id, item]));
    return this.cachedItems;
  }

  get allItems(): FeedItem[] {
    return [...this.itemsById.values()];
  }

  get(id = ''): FeedItem {
    const item = this.itemsById.get(id);
    if (!item) throw new HttpError(404, 'post_not_found', 'No such post');
    return item;
  }

  getPostsByProfile(profileId: string): FeedItem[] {
    return this.allItems.filter(({parent, author}) => !parent && author.id === profileId);
  }

  /** Returns the profiles that a player can post as: their own and those of their organizers. */
  getOwnProfiles({id}: Player): ProfileRef[] {
    const ownedOrganizers = this.world.organizers.allOrganizers.filter(({owner}) => owner === id);
    return [
      toUserRef(id),
      ...ownedOrganizers.map(({guid}): ProfileRef => ({id: guid, type: 'organizer'})),
    ];
  }

  isAdmin = ({roles}: Player): boolean => roles.includes('admin');

  canActAs = (player: Player, {id}: ProfileRef): boolean =>
    this.getOwnProfiles(player).some(own => own.id === id);

  canSee(viewer: Player, item: FeedItem): boolean {
    if (item.isHidden || item.reporters.has(viewer.id)) return false;
    if (item.isSensitive && this.sensitiveContentFilterIds.has(viewer.id)) return false;
    return !this.world.blocks.isBlockedEitherWay(viewer.id, item.author.id);
  }

  /** Returns a profile's posts and reposts, newest first, or without a profile the home feed. */
  getEntries(viewer: Player, profileId?: string): FeedEntry[] {
    const sourceIds = new Set(profileId ? [profileId] : this.getSourceIds(viewer));
    return this.allItems
      .filter(item => !item.parent && this.canSee(viewer, item))
      .flatMap(item => {
        const reposts = [...item.reposts].filter(([id]) => sourceIds.has(id)).reverse();
        if (!reposts.length && !sourceIds.has(item.author.id)) return [];
        return {item, time: reposts[0]?.[1] ?? item.time, reposters: reposts.map(([id]) => id)};
      })
      .sort((a, b) => b.time - a.time);
  }

  publish(content: ItemContent, parent?: FeedItem): FeedItem {
    if (!content.body.trim()) throw new HttpError(400, 'empty_body', 'There is no text');
    const item = createItem(makeId(92, ++this.createdCount), this.getNextTime(), content, parent);
    this.itemsById.set(item.id, item);
    if (parent) this.notify('comment_created', content.author, parent.author, parent);
    for (const mentioned of content.mentions ?? []) {
      this.notify(parent ? 'mention' : 'post_mention', content.author, mentioned, parent ?? item);
    }
    if (content.author.id === this.world.demoPlayer.id) this.scheduleReactions(item);
    return item;
  }

  remove(item: FeedItem): void {
    for (const removedItem of [item, ...item.comments]) {
      this.itemsById.delete(removedItem.id);
      this.removedItems.push(removedItem);
    }
    if (item.parent) item.parent.comments = item.parent.comments.filter(other => other !== item);
  }

  /** Pins or unpins an item. Only one post per profile and one comment per post can be pinned. */
  pin(item: FeedItem, isPinned: boolean): void {
    const siblings = item.parent?.comments ?? this.getPostsByProfile(item.author.id);
    if (isPinned) for (const sibling of siblings) sibling.isPinned = false;
    item.isPinned = isPinned;
  }

  like(item: FeedItem, id: string): void {
    if (item.likes.has(id)) return;
    item.likes.add(id);
    const type = item.parent ? 'comment_like_created' : 'post_like_created';
    this.notify(type, toUserRef(id), item.author, item);
  }

  repost(item: FeedItem, profile: ProfileRef): void {
    if (item.reposts.has(profile.id)) return;
    item.reposts.set(profile.id, this.getNextTime());
    this.notify('repost_created', profile, item.author, item);
  }

  /** Returns a unique time. Lists are paged by time and would skip items with the same time. */
  private getNextTime(): number {
    this.lastTime = Math.max(this.lastTime + 1, this.world.now());
    return this.lastTime;
  }

  private getSourceIds({id, friends}: Player): string[] {
    const newsIds = id === getPlayerId(EDGE_CASE_PLAYERS.empty) ? [] : [ORGANIZERS.zelvan.id];
    return [id, ...friends, ...this.world.follows.getFollowedIds(id), ...newsIds];
  }

  private scheduleReactions(item: FeedItem): void {
    const {replyDelay, createdCount: itemCount} = this;
    if (replyDelay === undefined) return;
    const pickFan = (turn: number) =>
      getPlayerId(FAN_NICKNAMES[(itemCount + turn) % FAN_NICKNAMES.length] as Nickname);
    const runLater = (turn: number, callback: () => void) =>
      this.world.setTimer(replyDelay * turn, () => this.itemsById.has(item.id) && callback());
    runLater(1, () => this.like(item, pickFan(0)));
    if (item.parent) return;
    const body = COMMENTS[itemCount % COMMENTS.length] as string;
    runLater(2, () => this.publish({author: toUserRef(pickFan(1)), body}, item));
  }

  private notify(type: string, from: ProfileRef, to: ProfileRef, target: FeedItem): void {
    const {players, activities} = this.world;
    const recipient = players.get(to.id);
    if (!recipient || from.id === to.id || !players.has(from.id)) return;
    const {id: post_id, author} = target.parent ?? target;
    activities.notify(recipient, {
      type,
      actorId: from.id,
      reference: {id: target.id, type: target.parent ? 'comment' : 'post', name: ''},
      data: {post_id, profile_id: author.id, profile_type: author.type},
    });
  }
}
