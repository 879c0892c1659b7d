/*
 * Manages friendships and the requests that lead to them. Each relation is written to both
 * players' records, so changes must go through the private helpers, which keep the two sides in
 * step. A request passes from sendRequest to answerRequests, either through a caller or through a
 * timer that accepts for players who aren't signed in. Only the request times are kept here, and
 * each step is reported to the players as an event.
 */
import {HttpError} from '../http';
import type {Player} from './players';
import {EDGE_CASE_PLAYERS, getPlayerId, TEAMS} from './story';
import type {World} from './world';

const REPLY_DELAY_MS = 5000;
const HOUR_MS = 3_600_000;
const MAX_PENDING_REQUESTS = 50;
const MAX_FRIENDS = 300;

const toPlayerSummary = ({id, nickname, avatar}: Player) => ({id, nickname, avatar});
/**
 * Looks only at the receiver's list, which is enough because addRequest and removeRequest update
 * both sides.
 */
const hasSentRequest = (from: Player, to: Player) =>
  to.pending_friend_requests.some(({user_id}) => user_id === from.id);

/** Friendships and friend requests. Both are stored in the players' own records. */
export class Friendships {
  /** The time of each friend request. The key is the sender's ID followed by the receiver's. */
  private readonly requestTimes = new Map<string, number>();

  constructor(private readonly world: World) {
    const demo = world.demoPlayer;
    // The empty edge case is left out so that it isn't made a friend of the demo player.
    const {empty: _, ...edgeCases} = EDGE_CASE_PLAYERS;
    const friends = ['Mirelle', 'Tarkin_9', 'northwind', 'Ostrava', 'kilo.byte', 'Jun'] as const;
    for (const name of [...friends, ...Object.values(edgeCases)]) {
      this.befriend(demo, world.getPlayer(getPlayerId(name)));
    }
    for (const {memberIds} of Object.values(TEAMS)) {
      // Only the first member becomes a friend of all the others; the others aren't linked to each
      // other here.
      const [leader, ...others] = memberIds.map(id => world.getPlayer(id)) as [Player, ...Player[]];
      for (const other of others) this.befriend(leader, other);
    }
    // The requests are 50, 26 and 2 hours old. They are added oldest first, as getReceivedRequests
    // expects when it reverses the list.
    for (const [i, name] of (['Wren', 'Anouk', 'PaperTiger'] as const).entries()) {
      this.addRequest(
        world.getPlayer(getPlayerId(name)),
        demo,
        world.now() - (50 - i * 24) * HOUR_MS,
      );
    }
  }

  /** Returns the friend requests that the player hasn't answered yet, newest first. */
  getReceivedRequests(player: Player) {
    return player.pending_friend_requests
      .map(({user_id}) => this.toRequestRecord(this.world.getPlayer(user_id), player))
      .reverse();
  }

  sendRequest(from: Player, to: Player): void {
    if (from === to || from.friends.includes(to.id)) {
      throw new HttpError(400, 'freq_br0', 'You are friends already');
    }
    if (from.pending_friendship.length >= MAX_PENDING_REQUESTS)
      throw new HttpError(400, 'freq_br1');
    if (from.friends.length >= MAX_FRIENDS) throw new HttpError(400, 'freq_br2');
    // One game that both players have is enough.
    if (!Object.keys(from.games).some(game => to.games[game])) {
      throw new HttpError(400, 'freq_br3', 'Only players with a common game can be friends.');
    }
    if (this.world.blocks.isBlockedEitherWay(from.id, to.id))
      throw new HttpError(403, 'freq_blocked');
    // A repeated request is ignored without an error, a second event or a second timer. The checks
    // above still apply to it.
    if (hasSentRequest(from, to)) return;

    this.addRequest(from, to, this.world.now());
    const {created_at, user} = this.toRequestRecord(from, to);
    this.emitRequestEvent(to, 'received', {created_at, requesting_user: user});
    this.emitRequestEvent(from, 'updated', {requested_users: [toPlayerSummary(to)]});
    // Whether the receiver is signed in is checked when the timer fires, not when the request is
    // sent. If the request has been answered by then, answerRequests finds nothing pending and
    // does nothing.
    this.world.setTimer(REPLY_DELAY_MS, () => {
      if (!this.world.logins.isSignedIn(to.id)) this.answerRequests(to, [from.id], true);
    });
  }

  /** Accepts or declines friend requests. Returns the senders whose requests were pending. */
  answerRequests(player: Player, senderIds: string[], isAccepted: boolean): string[] {
    // Duplicate IDs, unknown players and players without a pending request are dropped, so each
    // sender is handled once.
    const senders = [...new Set(senderIds)]
      .flatMap(id => this.world.findPlayer(id) ?? [])
      .filter(sender => hasSentRequest(sender, player));
    for (const sender of senders) {
      this.removeRequest(sender, player);
      if (!isAccepted) continue;
      // Both players may have asked each other. The opposite request must go too, or it would stay
      // pending between friends.
      this.removeRequest(player, sender);
      this.befriend(sender, player);
      // Chat presence is only sent to friends, so send the current presence of the new friends now.
      for (const {id} of [sender, player]) {
        if (this.world.chats.isOnline(id))
          this.world.chats.emit({type: 'presence', playerId: id, isOnline: true});
      }
      this.emitRequestEvent(sender, 'accepted', {
        requested_user: toPlayerSummary(player),
        receiving_user: toPlayerSummary(sender),
      });
    }
    if (senders.length) {
      const list = isAccepted ? 'accepted_users' : 'rejected_users';
      this.emitRequestEvent(player, 'updated', {[list]: senders.map(toPlayerSummary)});
    }
    return senders.map(({id}) => id);
  }

  /** Ends a friendship and deletes pending friend requests between the two players. */
  removeFriendship(player: Player, friend: Player): void {
    // Declining in both directions clears requests whoever sent them. Without a pending request,
    // these calls change nothing and emit nothing.
    this.answerRequests(player, [friend.id], false);
    this.answerRequests(friend, [player.id], false);
    player.friends = player.friends.filter(id => id !== friend.id);
    friend.friends = friend.friends.filter(id => id !== player.id);
  }

  removeAllFriendships(player: Player): void {
    // Collects the IDs before anything is removed, because removeFriendship replaces these lists.
    // An ID that occurs twice does no harm, as the second call finds nothing left to remove.
    const pending = [...player.pending_friend_requests, ...player.pending_friendship];
    for (const id of [...player.friends, ...pending.map(({user_id}) => user_id)]) {
      this.removeFriendship(player, this.world.getPlayer(id));
    }
  }

  private befriend(firstPlayer: Player, secondPlayer: Player): void {
    // Prevents duplicates when the starting friends and the teams overlap. One side is enough to
    // check, since both are always written together.
    if (firstPlayer.friends.includes(secondPlayer.id)) return;
    firstPlayer.friends.push(secondPlayer.id);
    secondPlayer.friends.push(firstPlayer.id);
  }

  private addRequest(from: Player, to: Player, time: number): void {
    from.pending_friendship.push({user_id: to.id});
    to.pending_friend_requests.push({user_id: from.id});
    this.requestTimes.set(from.id + to.id, time);
  }

  private removeRequest(from: Player, to: Player): void {
    from.pending_friendship = from.pending_friendship.filter(({user_id}) => user_id !== to.id);
    to.pending_friend_requests = to.pending_friend_requests.filter(
      ({user_id}) => user_id !== from.id,
    );
  }

  private toRequestRecord(from: Player, to: Player) {
    const time = this.requestTimes.get(from.id + to.id) ?? this.world.now();
    return {created_at: new Date(time).toISOString(), user: toPlayerSummary(from)};
  }

  private emitRequestEvent(player: Player, event: string, message: object): void {
    // Counts the requests that the player receiving the event has yet to answer, so the lists must
    // be updated before this is called.
    const count = player.pending_friend_requests.length;
    this.world.emitToPlayer(player.id, `friendship_request_${event}`, {...message, count});
  }
}
