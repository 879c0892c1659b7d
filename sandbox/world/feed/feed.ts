import {Refusal} from '../../http';
import type {Player} from '../players';
import {AWKWARD, makeId, type Nickname, ORGANIZERS, playerId} from '../story';
import type {World} from '../world';
import {type Item, makeItem, user, type Who, type Writing} from './item';
import {ANSWERS, seedItems} from './seed';

/** An item in one feed: since when it stands there, and whose reposts have brought it. */
export interface Placed {
  item: Item;
  time: number;
  reposters: string[];
}

const FANS: Nickname[] = ['Mirelle', 'Jun', 'Oona', 'Tarkin_9'];

/** Posts and comments, and who sees which. */
export class Feed {
  /** After how many ms the others answer what the demo player writes. Without it they don't. */
  answerDelay: number | undefined = 4000;
  /** The players who have sensitive posts left out. */
  readonly filtering = new Set<string>();
  /** What its author or an admin has deleted. */
  readonly removed: Item[] = [];
  private seeded?: Map<string, Item>;
  private written = 0;
  private lastTime = 0;

  constructor(private readonly world: World) {}

  private get items(): Map<string, Item> {
    this.seeded ??= new Map(seedItems(this.world).map(item => [item.id, item]));
    return this.seeded;
  }

  get all(): Item[] {
    return [...this.items.values()];
  }

  get(id = ''): Item {
    const item = this.items.get(id);
    if (!item) throw new Refusal(404, 'post_not_found', 'No such post');
    return item;
  }

  postsOf(profileId: string): Item[] {
    return this.all.filter(({parent, author}) => !parent && author.id === profileId);
  }

  /** A player's own profile, and those of the organizers that they own. */
  profilesOf({id}: Player): Who[] {
    const owned = this.world.organizers.all.filter(({owner}) => owner === id);
    return [user(id), ...owned.map(({guid}): Who => ({id: guid, type: 'organizer'}))];
  }

  isAdmin = ({roles}: Player): boolean => roles.includes('admin');

  actsAs = (player: Player, {id}: Who): boolean =>
    this.profilesOf(player).some(own => own.id === id);

  sees(viewer: Player, item: Item): boolean {
    if (item.isHidden || item.reporters.has(viewer.id)) return false;
    if (item.isSensitive && this.filtering.has(viewer.id)) return false;
    return !this.world.blocks.isBetween(viewer.id, item.author.id);
  }

  /** What a profile has posted and reposted, the latest first; without one, the viewer's home feed. */
  list(viewer: Player, profileId?: string): Placed[] {
    const sources = new Set(profileId ? [profileId] : this.sourcesOf(viewer));
    return this.all
      .filter(item => !item.parent && this.sees(viewer, item))
      .flatMap(item => {
        const reposts = [...item.reposts].filter(([id]) => sources.has(id)).reverse();
        if (!reposts.length && !sources.has(item.author.id)) return [];
        return {item, time: reposts[0]?.[1] ?? item.time, reposters: reposts.map(([id]) => id)};
      })
      .sort((a, b) => b.time - a.time);
  }

  write(writing: Writing, parent?: Item): Item {
    if (!writing.body.trim()) throw new Refusal(400, 'empty_body', 'There is no text');
    const item = makeItem(makeId(90, ++this.written), this.stamp(), writing, parent);
    this.items.set(item.id, item);
    if (parent) this.notify('comment_created', writing.author, parent.author, parent);
    for (const mentioned of writing.mentions ?? []) {
      this.notify(parent ? 'mention' : 'post_mention', writing.author, mentioned, parent ?? item);
    }
    if (writing.author.id === this.world.demoPlayer.id) this.haveAnswered(item);
    return item;
  }

  remove(item: Item): void {
    for (const gone of [item, ...item.comments]) {
      this.items.delete(gone.id);
      this.removed.push(gone);
    }
    if (item.parent) item.parent.comments = item.parent.comments.filter(other => other !== item);
  }

  /** One post of a profile is pinned at most, and one comment of a post. */
  pin(item: Item, isPinned: boolean): void {
    const rivals = item.parent?.comments ?? this.postsOf(item.author.id);
    if (isPinned) for (const rival of rivals) rival.isPinned = false;
    item.isPinned = isPinned;
  }

  like(item: Item, id: string): void {
    if (item.likes.has(id)) return;
    item.likes.add(id);
    const type = item.parent ? 'comment_like_created' : 'post_like_created';
    this.notify(type, user(id), item.author, item);
  }

  repost(item: Item, who: Who): void {
    if (item.reposts.has(who.id)) return;
    item.reposts.set(who.id, this.stamp());
    this.notify('repost_created', who, item.author, item);
  }

  /** Lists are paged by time, so no two things happen at the same. */
  private stamp(): number {
    this.lastTime = Math.max(this.lastTime + 1, this.world.now());
    return this.lastTime;
  }

  private sourcesOf({id, friends}: Player): string[] {
    const news = id === playerId(AWKWARD.empty) ? [] : [ORGANIZERS.zelvan.id];
    return [id, ...friends, ...this.world.follows.of(id), ...news];
  }

  private haveAnswered(item: Item): void {
    const {answerDelay, written} = this;
    if (answerDelay === undefined) return;
    const fan = (turn: number) => playerId(FANS[(written + turn) % FANS.length] as Nickname);
    const later = (turn: number, act: () => void) =>
      this.world.after(answerDelay * turn, () => this.items.has(item.id) && act());
    later(1, () => this.like(item, fan(0)));
    if (item.parent) return;
    const body = ANSWERS[written % ANSWERS.length] as string;
    later(2, () => this.write({author: user(fan(1)), body}, item));
  }

  private notify(type: string, from: Who, to: Who, about: Item): void {
    const {players, activities} = this.world;
    const recipient = players.get(to.id);
    if (!recipient || from.id === to.id || !players.has(from.id)) return;
    const {id: post_id, author} = about.parent ?? about;
    activities.happen(recipient, {
      type,
      who: from.id,
      reference: {id: about.id, type: about.parent ? 'comment' : 'post', name: ''},
      data: {post_id, profile_id: author.id, profile_type: author.type},
    });
  }
}
