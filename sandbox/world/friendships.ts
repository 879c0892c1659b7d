import {Refusal} from '../http';
import type {Player} from './players';
import {AWKWARD, playerId, TEAMS} from './story';
import type {World} from './world';

const ANSWER_MS = 5000;
const HOUR_MS = 3_600_000;
const MOST_PENDING = 50;
const MOST_FRIENDS = 300;

const brief = ({id, nickname, avatar}: Player) => ({id, nickname, avatar});
const hasAsked = (from: Player, to: Player) =>
  to.pending_friend_requests.some(({user_id}) => user_id === from.id);

/** Who is whose friend, and who has asked. Both stand in the players' own records. */
export class Friendships {
  /** When a request was sent, by sender and receiver. */
  private readonly askedAt = new Map<string, number>();

  constructor(private readonly world: World) {
    const demo = world.demoPlayer;
    const {empty: _, ...awkward} = AWKWARD;
    const friends = ['Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'kilo.byte', 'Jun'] as const;
    for (const name of [...friends, ...Object.values(awkward)]) {
      this.befriend(demo, world.player(playerId(name)));
    }
    for (const {memberIds} of Object.values(TEAMS)) {
      const [leader, ...others] = memberIds.map(id => world.player(id)) as [Player, ...Player[]];
      for (const other of others) this.befriend(leader, other);
    }
    for (const [i, name] of (['Wren', 'Anouk', 'PaperTiger'] as const).entries()) {
      this.note(world.player(playerId(name)), demo, world.now() - (50 - i * 24) * HOUR_MS);
    }
  }

  /** The requests that wait for a player's answer, newest first. */
  requestsTo(player: Player) {
    return player.pending_friend_requests
      .map(({user_id}) => this.describe(this.world.player(user_id), player))
      .reverse();
  }

  ask(from: Player, to: Player): void {
    if (from === to || from.friends.includes(to.id)) {
      throw new Refusal(400, 'freq_br0', 'You are friends already');
    }
    if (from.pending_friendship.length >= MOST_PENDING) throw new Refusal(400, 'freq_br1');
    if (from.friends.length >= MOST_FRIENDS) throw new Refusal(400, 'freq_br2');
    if (!Object.keys(from.games).some(game => to.games[game])) throw new Refusal(400, 'freq_br3');
    if (this.world.blocks.isBetween(from.id, to.id)) throw new Refusal(403, 'freq_blocked');
    if (hasAsked(from, to)) return;

    this.note(from, to, this.world.now());
    const {created_at, user} = this.describe(from, to);
    this.tell(to, 'received', {created_at, requesting_user: user});
    this.tell(from, 'updated', {requested_users: [brief(to)]});
    this.world.after(ANSWER_MS, () => {
      if (!this.world.logins.isSignedIn(to.id)) this.answer(to, [from.id], true);
    });
  }

  /** Gives the ids of those who had asked. */
  answer(player: Player, senderIds: string[], isAccepted: boolean): string[] {
    const senders = [...new Set(senderIds)]
      .flatMap(id => this.world.findPlayer(id) ?? [])
      .filter(sender => hasAsked(sender, player));
    for (const sender of senders) {
      this.strike(sender, player);
      if (!isAccepted) continue;
      this.strike(player, sender);
      this.befriend(sender, player);
      // From now on the chat tells each of the other.
      for (const {id} of [sender, player]) {
        if (this.world.chats.isOnline(id))
          this.world.chats.tell({type: 'presence', playerId: id, isOnline: true});
      }
      this.tell(sender, 'accepted', {requested_user: brief(player), receiving_user: brief(sender)});
    }
    if (senders.length) {
      const list = isAccepted ? 'accepted_users' : 'rejected_users';
      this.tell(player, 'updated', {[list]: senders.map(brief)});
    }
    return senders.map(({id}) => id);
  }

  /** Ends a friendship, and any request between the two. */
  end(one: Player, other: Player): void {
    this.answer(one, [other.id], false);
    this.answer(other, [one.id], false);
    one.friends = one.friends.filter(id => id !== other.id);
    other.friends = other.friends.filter(id => id !== one.id);
  }

  forget(player: Player): void {
    const pending = [...player.pending_friend_requests, ...player.pending_friendship];
    for (const id of [...player.friends, ...pending.map(({user_id}) => user_id)]) {
      this.end(player, this.world.player(id));
    }
  }

  private befriend(one: Player, other: Player): void {
    if (one.friends.includes(other.id)) return;
    one.friends.push(other.id);
    other.friends.push(one.id);
  }

  private note(from: Player, to: Player, time: number): void {
    from.pending_friendship.push({user_id: to.id});
    to.pending_friend_requests.push({user_id: from.id});
    this.askedAt.set(from.id + to.id, time);
  }

  private strike(from: Player, to: Player): void {
    from.pending_friendship = from.pending_friendship.filter(({user_id}) => user_id !== to.id);
    to.pending_friend_requests = to.pending_friend_requests.filter(
      ({user_id}) => user_id !== from.id,
    );
  }

  private describe(from: Player, to: Player) {
    const time = this.askedAt.get(from.id + to.id) ?? this.world.now();
    return {created_at: new Date(time).toISOString(), user: brief(from)};
  }

  private tell(player: Player, event: string, message: object): void {
    const count = player.pending_friend_requests.length;
    this.world.pushToPlayer(player.id, `friendship_request_${event}`, {...message, count});
  }
}
